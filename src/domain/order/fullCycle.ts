/*
 * A full-cycle case combines treatments, each with the order type of its product.
 */

/** Stands among these order types: the plan for all treatments. */
export const WHOLE_TREATMENT = -1

/** Type of the plan that the dentist passes there. It is paid for, but nothing is made from it. */
export const REPORT = 4
