import { getImplantAddCount, getImplantAddUnitPrice, getMarkPrice } from '@/domain/denture/denturePrice'
import { positionsOf } from '@/domain/denture/positions'
import type { DentureBrand, MarkUp, ProductSetting } from '@/domain/records/brand'
import type { ImplantRow } from '@/domain/records/requirement'
import { toCents, yuanText } from '@/utils/money'
import { isEmpty } from '@/utils/values'

interface PriceColumn {
  title: string
  text: (product: ProductSetting) => string
}

/** What one tooth of a crown or bridge costs: on an implant or not, and in a bridge so long that it costs more. */
export function priceColumns(
  position: string,
  offer: { shown: ProductSetting[]; brands: DentureBrand[]; implants: Pick<ImplantRow, 'position'>[] },
): { columns: PriceColumn[]; tip?: string } {
  const teeth = positionsOf({ position }).length
  const onImplants = getImplantAddCount({ position }, offer.implants)

  const ruleOf = ({ _brandId }: ProductSetting): MarkUp =>
    offer.brands.find(({ id }) => id === _brandId)?.brandRights?.markUp ?? {}
  const isLong = (product: ProductSetting) => {
    const { markUpNum } = ruleOf(product)
    return !isEmpty(markUpNum) && teeth > Number(markUpNum)
  }

  function priceText(product: ProductSetting, onImplant: boolean, rule?: MarkUp): string {
    const { price, implantAddPrice } = product
    const surcharge = onImplant ? getImplantAddUnitPrice({ position, implantAddPrice }, rule) : 0
    return `￥${yuanText(toCents(getMarkPrice({ position, price }, rule)) + toCents(surcharge))}`
  }

  const pair = (onImplant: boolean, title: string, longTitle: string): PriceColumn[] => [
    { title, text: (product) => priceText(product, onImplant) },
    {
      title: longTitle,
      text: (product) => (product.price && isLong(product) ? priceText(product, onImplant, ruleOf(product)) : '-'),
    },
  ]
  const columns =
    onImplants > 0 && onImplants < teeth
      ? [...pair(true, '种植冠/颗', '长桥/颗'), ...pair(false, '常规冠/颗', '长桥/颗')]
      : pair(onImplants > 0, '单价', '长桥单价')

  if (!offer.shown.some(isLong)) return { columns: columns.filter((_, index) => index % 2 === 0) }
  const isOneBrand = new Set(offer.shown.map(({ _brandId }) => _brandId)).size === 1
  return {
    columns,
    tip: isOneBrand ? `超过${ruleOf(offer.shown[0]).markUpNum}颗的长桥，按长桥单价收费` : undefined,
  }
}
