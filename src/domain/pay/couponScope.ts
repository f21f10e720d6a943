import { PRODUCT, productOf } from '@/domain/products'
import { toRecord } from '@/utils/records'
import type { Texts } from '@/utils/tableTypes'

/** An aligner series with coupons of its own, which count as type 11. */
const OWN_SERIES = '悦衡C3'
const ALIGNER = String(PRODUCT.aligner)
const OWN_SERIES_TYPE = '11'

/** Where coupons have words of their own; the shop counts as type 20. */
const NAMES: Texts = { [PRODUCT.whiteBraces]: '美学牙套', [OWN_SERIES_TYPE]: `隐形正畸（${OWN_SERIES}）`, 20: '商城' }

interface CouponScope {
  /** Order types joined by ",". */
  suitType?: string | number | null
  /** Order type to series names, or the JSON text of that. */
  suitSeries?: string | Record<string, string[]> | null
}

/** The own series stands right behind the aligners. */
const place = (type: string) => (type === OWN_SERIES_TYPE ? PRODUCT.aligner + 0.1 : Number(type))

/** What a coupon is good for. `names` are the back-end's, for products that this version doesn't know. */
export function formatSuitType({ suitType, suitSeries }: CouponScope, names: Record<string, string> = {}): string {
  const series = (toRecord(suitSeries) ?? {}) as Record<string, string[] | undefined>
  const types = new Set([
    ...Object.keys(series),
    ...String(suitType ?? '')
      .split(',')
      .filter(Boolean),
  ])

  const text = (type: string) => {
    const name = NAMES[type] ?? productOf(type)?.name ?? names[type] ?? type
    if (series[type]?.length) return `${name}（${series[type].join('、')}）`
    return type === ALIGNER ? `${name}（非${OWN_SERIES}）` : name
  }
  return [...types]
    .filter((type) => type !== OWN_SERIES_TYPE || !series[ALIGNER]?.includes(OWN_SERIES))
    .sort((a, b) => place(a) - place(b))
    .map(text)
    .join('、')
}
