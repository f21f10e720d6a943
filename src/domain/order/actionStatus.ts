/** Order statuses that ask the clinic to act. */
export const ACTION_STATUS: readonly number[] = [1, 5, 10, 21, 24, 58, 13, 46, 35, 59]
