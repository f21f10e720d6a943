/** Takes off the noise of binary fractions before it rounds; halves go up. */
export function roundHalfUp(number: number): number {
  return Math.round(Number(number.toPrecision(14)))
}

/** Prices are summed in cents, so that no sum is ever off by one; what is no number counts as nothing. */
export function toCents(yuan: unknown): number {
  return roundHalfUp(Number(yuan) * 100) || 0
}

export function toYuan(cents: number): number {
  return cents / 100
}

export function yuanText(cents: number): string {
  return toYuan(cents).toFixed(2)
}

/** A price in its two parts, rounded to cents first. */
export function sliceNumber(value: unknown): { integer: number; decimal: string } {
  const cents = toCents(value)
  return { integer: Math.trunc(cents / 100), decimal: String(Math.abs(cents % 100)).padStart(2, '0') }
}
