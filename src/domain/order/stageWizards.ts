/*
 * Wizards of the stages that follow the first one of an aligner case; they take `orderId` and `stageId`.
 */

/** Begins the treatment anew. */
export const RESTART_URL = '/create/invisiblePages/stageRestart/restartCreate'
/** Ends it. */
export const END_URL = '/create/invisiblePages/overTreat/overTreatCreate'
