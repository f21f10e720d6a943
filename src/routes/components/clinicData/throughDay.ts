/** The first and the last day of a range as the moments at which it begins and ends. */
export const throughDay = <Range extends { startDate: string; endDate: string }>(range: Range): Range => ({
  ...range,
  startDate: `${range.startDate} 00:00:00`,
  endDate: `${range.endDate} 23:59:59`,
})
