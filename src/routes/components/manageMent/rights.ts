import type { VipLevel } from '@/api/clinic'
import { isEmpty } from '@/utils/values'

type RightKey = keyof Omit<VipLevel, 'levelName' | 'threshold' | `mobile${string}` | `face${string}`>

/** What a level can grant, in the order in which its rights are listed; the text follows the name. */
const rights: { key: RightKey; name: string; title?: string; text: (value: string | number) => string }[] = [
  { key: 'urgentProgram', name: '方案加急', text: (value) => `${value}次` },
  { key: 'urgentProduce', name: '发货加急', text: (value) => `${value}次` },
  { key: 'vipService', name: '专属客服', text: () => '医学专家一对一为您服务' },
  { key: 'couponName', name: '棠岳优惠券', title: '棠岳云舟优惠券', text: String },
  { key: 'mcouponName', name: '沛可可优惠券', text: String },
  { key: 'pelidorVip', name: '岚枭会员', text: (value) => `${value}天` },
  { key: 'rebate', name: '返点', text: (value) => `${Number((Number(value) * 100).toFixed(2))}%` },
  { key: 'integrationTimes', name: '积分加倍', text: (value) => `${value}倍` },
]

export const PARTNER_COUPON = '沛可可优惠券'

/** As the icons stand, each with its pictures `rights/<place>_0` and `_1`. */
export const rightIcons = [
  '积分加倍',
  '方案加急',
  '发货加急',
  '棠岳优惠券',
  PARTNER_COUPON,
  '岚枭会员',
  '专属客服',
  '返点',
]

/** Points once over are what everybody gets. */
const isHeld = (key: RightKey, value: unknown) =>
  !isEmpty(value) && String(value) !== '0' && !(key === 'integrationTimes' && Number(value) === 1)

export function heldRights(level: Partial<VipLevel> = {}): { name: string; text: string }[] {
  return rights
    .filter(({ key }) => isHeld(key, level[key]))
    .map(({ key, name, title = name, text }) => ({ name, text: `${title}：${text(level[key]!)}` }))
}

/** How the level of this place is reached; the levels begin with the lowest. */
export function howToGet(levels: VipLevel[], place: number): string {
  const { threshold } = levels[place]
  const next = levels[place + 1]
  if (!threshold) return '注册后获得'
  return next ? `前3个月消费${threshold} ≤ 金额 ＜ ${next.threshold}` : `前3个月消费金额 ≥ ${threshold}`
}

export const terms = [
  ['积分加倍', '达到对应的等级可获得对应会员权益倍数的积分（原积分×积分倍数=所得积分）。'],
  ['出方案加急', '优先设计方案，通过会员权益获取方案加急次数。'],
  ['发货加急', '优先生产发货，通过会员权益获取生产加急次数。'],
  ['沛可可优惠券', '达到对应的等级可获取对应会员权益的优惠券（发放至门诊账户）。'],
  ['岚枭果果门诊会员', '达到对应的等级可获取对应会员权益的岚枭果果门诊管理系统会员（发放至门诊账户）。'],
  ['专属客服', '医学专家一对一为您服务。'],
  ['棠岳优惠券', '达到对应的等级可获取对应会员权益的优惠券（发放至门诊账户）。'],
  ['返点', '按照当月消费金额的比例返点，返点等额现金券、积分商城商品或天猫京东购物卡。'],
]
