/** Body codes that count as success. */
export const SUCCESS_CODE = [99999, 0, 200, 1200, 39700]

/** A success after which the order payment shows the message and reloads coupons and price. */
export const REQUEST_CODE39700 = 39700
/** Goods of the order were taken off the shelf. */
export const REQUEST_CODE3001 = 3001
/** Goods of the order are short of stock. */
export const REQUEST_CODE3002 = 3002
/** No VIP service line was found. */
export const REQUEST_CODE60011 = 60011

export function isSuccess(answer: { code: number }): boolean {
  return SUCCESS_CODE.includes(answer.code)
}
