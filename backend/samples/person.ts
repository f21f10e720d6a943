const birthYears = [1987, 1999, 1962, 2004, 1993, 1978, 2009]

/** Who a sample patient is besides name and phone: neighbours differ in sex and age. */
export function personOf(mobile: string) {
  const number = Number(mobile.slice(-2))
  return { gender: number % 2, birthday: `${birthYears[number % birthYears.length]}-05-20` }
}
