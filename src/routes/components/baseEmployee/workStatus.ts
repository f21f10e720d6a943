/** How somebody is employed, by value. */
export const WORK_STATUS = ['试用', '已转正', '离职']
