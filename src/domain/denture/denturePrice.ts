import type { MarkUp } from '@/domain/records/brand'
import type { CrownRow, ImplantRow, PostCoreRow } from '@/domain/records/requirement'
import { roundHalfUp, toCents, toYuan, yuanText } from '@/utils/money'
import { isEmpty } from '@/utils/values'
import { positionsOf } from './positions'

type Amount = number | string | null

/** What a price is made of. Rows that are being filled in lack some of it, and saved ones may hold amounts as texts. */
type Priced<Row, Field extends keyof Row> = {
  [Name in Field]?: Row[Name] extends unknown[] ? unknown[] | null : Row[Name] | Amount
}

/** A crown or bridge; `position` joins its positions with "-". Prices are for one position, in yuan. */
type PricedCrown = Priced<CrownRow, 'position' | 'price' | 'implantAddPrice' | 'porcelainCost' | 'porcelainTeeth'>

type Implant = Priced<ImplantRow, 'position'>

/** In cents; the surcharge alone is taken to whole yuan. */
function withMarkUp(amount: unknown, row: PricedCrown, markUp?: MarkUp | null): number {
  const cents = toCents(amount)
  const { markUpNum, percentage } = markUp ?? {}
  if (isEmpty(markUpNum) || positionsOf(row).length <= Number(markUpNum)) return cents
  return cents + roundHalfUp((cents * (Number(percentage) || 0)) / 10000) * 100
}

export function getMarkPrice(row: PricedCrown, markUp?: MarkUp | null, perTooth = false): number {
  return toYuan(withMarkUp(row.price, row, markUp) * (perTooth ? positionsOf(row).length : 1))
}

export function getImplantAddUnitPrice(row: PricedCrown, markUp?: MarkUp | null): number {
  return toYuan(withMarkUp(row.implantAddPrice, row, markUp))
}

export function getImplantAddCount(row: PricedCrown, implants?: Implant[] | null): number {
  const onImplants = new Set(implants?.map(({ position }) => String(position)))
  return positionsOf(row).filter((position) => onImplants.has(position)).length
}

export function getImplantAddPrice(row: PricedCrown, markUp?: MarkUp | null, implants?: Implant[] | null): number {
  return toYuan(withMarkUp(row.implantAddPrice, row, markUp) * getImplantAddCount(row, implants))
}

/** A crown or bridge without its porcelain. */
export const materialPrice = (row: PricedCrown, markUp?: MarkUp | null, implants?: Implant[] | null): string =>
  yuanText(toCents(getMarkPrice(row, markUp, true)) + toCents(getImplantAddPrice(row, markUp, implants)))

/** A crown or bridge with all that belongs to it: porcelain is paid for each tooth that has it. */
export function tablePrice(row: PricedCrown, markUp?: MarkUp | null, implants?: Implant[] | null): string | 0 {
  if (isEmpty(row.price)) return 0
  const porcelain = toCents(row.porcelainCost) * (row.porcelainTeeth?.length ?? 0)
  return yuanText(toCents(materialPrice(row, markUp, implants)) + porcelain)
}

/** A crown that is tried in first costs the same wherever it stands. */
export const tryInPrice = ({ price, count }: Priced<CrownRow, 'price' | 'count'>): number =>
  toYuan(toCents(price) * (Number(count) || 0))

type PricedPostCore = Priced<PostCoreRow, 'price' | 'count' | 'hasPorcelain' | 'porcelainCost' | 'porcelainTeeth'>

/** Porcelain is paid once, on however many teeth it is. */
export function postCorePrice(row: PricedPostCore): string | 0 {
  if (isEmpty(row.price)) return 0
  const porcelain = row.hasPorcelain && row.porcelainTeeth?.length ? toCents(row.porcelainCost) : 0
  return yuanText(toCents(row.price) * (Number(row.count) || 0) + porcelain)
}

/** The abutment, or the work on one that the clinic sends; the deposit joins where the clinic sends no substitute. */
export function grindCostPrice(
  row: Priced<ImplantRow, 'hasAnalog' | 'analog' | 'analogPrice' | 'grindCost'>,
  sendsSubstitute?: boolean | null,
  deposit?: Amount,
): string {
  const base = toCents(row.analog && row.hasAnalog ? row.analogPrice : row.grindCost)
  return yuanText(base + (sendsSubstitute === false ? toCents(deposit) : 0))
}
