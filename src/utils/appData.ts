/** What the launch and the scanner hand to the whole app; gone with the run. */
export const globalData: { token?: string; scanData?: unknown } = {}
