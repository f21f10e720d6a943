/*
 * Wizards of the stages that follow the first one of a case; they take `orderId` and `stageId`.
 */

/** Begins the treatment with aligners anew. */
export const RESTART_URL = '/create/invisiblePages/stageRestart/restartCreate'
/** The same for a child's. */
export const CHILD_RESTART_URL = '/create/childCorrect/restartCreate'
/** Ends the treatment with aligners. */
export const END_URL = '/create/invisiblePages/overTreat/overTreatCreate'
