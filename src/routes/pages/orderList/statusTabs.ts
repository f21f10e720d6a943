/** These two are no statuses of the back-end: it is asked for them by a flag. */
export const DRAFTS = 5
export const REWORKED = 6

export const statusTabs: readonly { name: string; value: number | ''; counted?: boolean }[] = [
  { name: '全部', value: '' },
  { name: '待处理', value: 1, counted: true },
  { name: '待提交', value: DRAFTS, counted: true },
  { name: '待排产', value: 2, counted: true },
  { name: '生产中', value: 7, counted: true },
  { name: '待收货', value: 8, counted: true },
  { name: '已完成', value: 3 },
  { name: '已忽略', value: 4 },
  { name: '重启/返工', value: REWORKED, counted: true },
]
