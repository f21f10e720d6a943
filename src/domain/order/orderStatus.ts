import type { Texts } from '@/utils/tableTypes'

/** How an order or one of its stages stands, for whatever some code compares or lists. */
export const STATUS = {
  incomplete: 1,
  submitted: 2,
  cancelled: 3,
  dataPassed: 4,
  dataRefused: 5,
  toDesign: 6,
  toDesignAgain: 7,
  designing: 8,
  designChecked: 9,
  designSent: 10,
  planToReview: 13,
  planPassed: 14,
  planRefused: 15,
  planToChange: 16,
  planChanging: 17,
  plansOffered: 18,
  planChosen: 19,
  planToProduce: 20,
  unpaid: 21,
  paid: 22,
  producing: 23,
  shipped: 24,
  received: 25,
  done: 26,
  stopped: 27,
  ignored: 29,
  // The whole design of aligners and children's treatments, the posts of a denture.
  designToStart: 30,
  designUnderWay: 31,
  postToReview: 35,
  postProducing: 36,
  abutmentChoosing: 41,
  abutmentToConfirm: 42,
  abutmentFeedback: 43,
  abutmentConfirmed: 44,
  toAccept: 46,
  accepted: 47,
  rejected: 48,
  // The rough design that a clinic can ask for.
  roughDesign: 50,
  roughWanted: 51,
  roughDesigning: 55,
  roughDone: 56,
  riskToAssess: 58,
  paused: 59,
  trayProducing: 61,
  trayShipped: 62,
  trayReceived: 63,
  tryInProducing: 68,
  tryInShipped: 69,
  tryInReceived: 70,
  tryInToAccept: 71,
  tryInRejected: 72,
  tryInAccepted: 73,
} as const

/** Order status as an order's own pages name it. */
export const ORDER_STATUS: Texts = {
  1: '资料待完善',
  2: '待审核',
  3: '订单已取消',
  4: '已通过',
  5: '不通过',
  6: '方案待设计',
  7: '方案待设计',
  8: '方案设计中',
  10: '方案待审核',
  11: '方案设计中',
  12: '方案设计中',
  13: '方案待审核',
  14: '方案已通过',
  15: '方案不通过',
  16: '方案待调整',
  17: '方案待调整',
  20: '生产治疗方案',
  21: '待付款',
  22: '已付款',
  23: '生产中',
  24: '已发货',
  25: '已签收',
  26: '已通过',
  27: '终止生产',
  29: '已忽略',
  30: '方案待设计',
  31: '方案待设计',
  32: '方案待设计',
  33: '方案待设计',
  34: '方案待设计',
  35: '方案待审核',
  36: '生产中',
  37: '生产中',
  38: '生产中',
  39: '生产中',
  41: '基台选型中',
  42: '待确认',
  43: '反馈',
  44: '已确认',
  46: '待验收',
  47: '验收合格',
  48: '验收不合格',
  50: '大致设计方案',
  51: '申请',
  52: '待分配',
  53: '待设计',
  54: '设计中',
  55: '设计中',
  56: '设计完成',
  57: '设计中',
  58: '风险评估',
  59: '暂停治疗',
  61: '托盘-排产中',
  62: '托盘-已发货',
  63: '托盘-已签收',
  68: '试戴-排产中',
  69: '试戴-已发货',
  70: '试戴-已签收',
  71: '试戴-待验收',
  72: '试戴-不合格',
  73: '试戴-合格',
  74: '分析中',
  75: '分析中',
  76: '分析中',
  77: '分析中',
  78: '分析中',
}

/** The same in lists of orders. */
export const LIST_ORDER_STATUS: Texts = { ...ORDER_STATUS, 26: '治疗完成' }

/** Statuses that ask the clinic to act. */
export const ACTION_STATUS: readonly number[] = [
  STATUS.incomplete,
  STATUS.dataRefused,
  STATUS.designSent,
  STATUS.planToReview,
  STATUS.unpaid,
  STATUS.shipped,
  STATUS.postToReview,
  STATUS.toAccept,
  STATUS.riskToAssess,
  STATUS.paused,
]

/** The clinic's data are missing, or were refused. */
export const DATA_DUE: number[] = [STATUS.incomplete, STATUS.dataRefused]

/** An abutment is chosen for the clinic, which confirms it or says what is wrong. */
export const ABUTMENT_CHOICE: number[] = [
  STATUS.abutmentChoosing,
  STATUS.abutmentToConfirm,
  STATUS.abutmentFeedback,
  STATUS.abutmentConfirmed,
]

/** The last aligners have arrived, or there will be none. */
export const ALIGNERS_OVER: number[] = [STATUS.received, STATUS.done, STATUS.stopped]

/** All codes from the first up to the next one, which is not among them; some have no name. */
export const statusRange = (first: number, next: number): number[] =>
  Array.from({ length: next - first }, (_, step) => first + step)
