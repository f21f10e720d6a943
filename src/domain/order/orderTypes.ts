import { picture } from '@/utils/picture'
import type { Records, Texts } from '@/utils/tableTypes'

/** Look of the label that names an order's type; `badgeColor` is its small corner. */
export interface OrderTypeStyle {
  icon: string
  color: string
  bgColor: string
  badgeColor: string
}

export const ORDER_TYPE_STYLE: Records<OrderTypeStyle> = {
  1: { icon: picture('invisibleIcon.png'), color: '#00C5DA', bgColor: '#D2F5F9', badgeColor: '#93E7F0' },
  2: { icon: picture('dentureTeethIcon.png'), color: '#7433FF', bgColor: '#E8DEFF', badgeColor: '#D8C6FF' },
  3: { icon: picture('sportsBracesIcon.png'), color: '#FE7919', bgColor: '#FFE7D7', badgeColor: '#FFCEAD' },
  4: { icon: picture('whiteBracesIcon.png'), color: '#F026CB', bgColor: '#F8D7FE', badgeColor: '#F3ADFF' },
  5: { icon: picture('retainerIcon.png'), color: '#08D40F', bgColor: '#E2FDE3', badgeColor: '#A7F1AA' },
  6: { icon: picture('bracketGuideIcon.png'), color: '#59A80A', bgColor: '#E5FAC7', badgeColor: '#BDDE8F' },
  7: { icon: picture('removeApplianceIcon.png'), color: '#2367FA', bgColor: '#D6E3FF', badgeColor: '#B8CEFF' },
  8: { icon: picture('childCorrectIcon.png'), color: '#FEA124', bgColor: '#FFEED6', badgeColor: '#FFC06B' },
  9: { icon: picture('removeDentureIcon.png'), color: '#1AA7FF', bgColor: '#D0F3FF', badgeColor: '#C4E4F0' },
}

/** Order type to its glyph in the ledgers. */
export const ORDER_TYPE_ICON: Texts = {
  1: 'iconfont icon-yinxingyatao',
  2: 'iconfont icon-yichijiagong',
  3: 'iconfont icon-yundongyatao',
  4: 'iconfont icon-meibaiyatao',
  5: 'iconfont icon-baochiqi',
  6: 'iconfont icon-gudingzhengji',
  7: 'iconfont icon-huodongjiaozhiqi',
  8: 'iconfont icon-ertongjiaozhi',
  9: 'iconfont icon-huodongyichi',
}

/** Picture beside a treatment plan, by the plan's order type; "-1" is a plan that is a PDF report. */
export const PROGRAM_ICON: Texts = {
  '-1': picture('pdf-icon.png'),
  1: picture('viewing.png'),
  2: picture('viewingtooth.png'),
  6: picture('fixed.png'),
  7: picture('removeAppliance.png'),
  8: picture('childCorrect.png'),
  9: picture('removeDentureScheme.png'),
}

/** What a coupon is good for; 11 is an aligner series with coupons of its own. */
export const COUPON_SUIT_TYPE_TEXT: Texts = {
  1: '隐形正畸',
  2: '固定义齿',
  3: '运动牙套',
  4: '美学牙套',
  5: '保持器',
  6: '托槽导板',
  7: '活动矫治器',
  8: '儿童早矫',
  9: '活动义齿',
  11: '隐形正畸（悦衡C3）',
  20: '商城',
}
