import type { Cents } from '@/domain/pay/bill'
import type { Charge } from '@/domain/records/brand'
import type { DesignGroup } from '@/domain/records/image'
import { toCents } from '@/utils/money'
import { groupBy } from '@/utils/values'
import { claspsByTooth } from './clasps'
import { shadeCharge } from './designPrice'
import { chargeableColorNum, fullDentureColorText } from './fullDentureColor'
import { fullDentureToothNum, isFullDentureGroup } from './fullDenturePrice'
import { supportText, toothText } from './groupTexts'
import { snapringTypeAbbr } from './snapringText'

interface PriceLine {
  text: string
  /** Of one piece. */
  price: Cents
  /** How many pieces; for what is charged as a whole there is none. */
  num?: number
}

const isCharged = (shade: string) => chargeableColorNum({ teethColor: shade }, 1) > 0

/** The shades that cost more, each behind its teeth. */
function shadeText(group: DesignGroup): string {
  if (isFullDentureGroup(group)) return `牙色：${fullDentureColorText(group)}`
  const teeth = Object.entries(group.missingColor ?? {}).map(([tooth, shade]) => ({ tooth, shade }))
  return Object.entries(
    groupBy(
      teeth.filter(({ shade }) => isCharged(shade)),
      'shade',
    ),
  )
    .map(([shade, list]) => `${list.map(({ tooth }) => tooth).join('、')}-${shade}`)
    .join(' ')
}

/** What makes up the price of a restoration. `charges` are those of its brand. */
export function priceLines(group: DesignGroup, charges: Charge[]): PriceLine[] {
  const { support, artificialTooth, precisionAccessory = [], otherAccessory = [] } = group.material ?? {}
  const clasps = new Map(
    charges.filter(({ project }) => project === '卡环设计').map(({ id, price }) => [String(id), price]),
  )
  const teeth = Number(artificialTooth?.teethNum) || fullDentureToothNum(group)
  const shades = chargeableColorNum(group, teeth)

  const whole = [
    ...claspsByTooth(group)
      .filter(([, { type }]) => clasps.has(String(type)))
      .map(([tooth, { type, snapring = '' }]) => ({
        text: `${tooth}：(${snapringTypeAbbr(type) ?? ''})${snapring}`,
        price: clasps.get(String(type)),
      })),
    ...(support?.price ? [{ text: supportText(group.material), price: support.price }] : []),
  ]
  const counted = [
    ...(artificialTooth?.price ? [{ text: toothText(group, teeth), price: artificialTooth.price, num: teeth }] : []),
    ...(shades ? [{ text: shadeText(group), price: shadeCharge(charges), num: shades }] : []),
    ...[otherAccessory, precisionAccessory].flat().map(({ product, price, num }) => ({ text: product, price, num })),
  ]
  return [...whole, ...counted].map((line) => ({ ...line, price: toCents(line.price) }))
}
