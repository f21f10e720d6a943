import type { Id } from '@/utils/values'

/*
 * A full-cycle case combines treatments, each with the order type of its product.
 */

/** Stands among these order types: the plan for all treatments. */
export const WHOLE_TREATMENT = -1

/** Type of the plan that the dentist passes there. It is paid for, but nothing is made from it. */
export const REPORT = 4

/** There is nothing to see of it but its report. */
export const isReport = (orderType?: Id, programType?: Id): boolean =>
  programType === REPORT || Number(orderType) === WHOLE_TREATMENT
