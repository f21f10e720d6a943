import { roundHalfUp, toCents, toYuan, yuanText } from '../money'
import { isEmpty } from '../values'

type Amount = number | string | null

/** A bridge of more than `markUpNum` positions costs `percentage` per cent more; {} when the brand has no such rule. */
export interface MarkUp {
  markUpNum?: Amount
  percentage?: Amount
}

/** A crown or bridge; `position` joins its positions with "-". Prices are for one position, in yuan. */
export interface DentureRow {
  position?: string | number
  price?: Amount
  implantAddPrice?: Amount
  porcelainCost?: Amount
  porcelainTeeth?: unknown[] | null
}

interface Implant {
  position?: string | number
}

const positionsOf = ({ position }: DentureRow) => String(position ?? '').split('-')

/** In cents; the surcharge alone is taken to whole yuan. */
function withMarkUp(amount: unknown, row: DentureRow, markUp?: MarkUp | null): number {
  const cents = toCents(amount)
  const { markUpNum, percentage } = markUp ?? {}
  if (isEmpty(markUpNum) || positionsOf(row).length <= Number(markUpNum)) return cents
  return cents + roundHalfUp((cents * (Number(percentage) || 0)) / 10000) * 100
}

export function getMarkPrice(row: DentureRow, markUp?: MarkUp | null, perTooth = false): number {
  return toYuan(withMarkUp(row.price, row, markUp) * (perTooth ? positionsOf(row).length : 1))
}

export function getImplantAddUnitPrice(row: DentureRow, markUp?: MarkUp | null): number {
  return toYuan(withMarkUp(row.implantAddPrice, row, markUp))
}

export function getImplantAddCount(row: DentureRow, implants?: Implant[] | null): number {
  const onImplants = new Set(implants?.map(({ position }) => String(position)))
  return positionsOf(row).filter((position) => onImplants.has(position)).length
}

export function getImplantAddPrice(row: DentureRow, markUp?: MarkUp | null, implants?: Implant[] | null): number {
  return toYuan(withMarkUp(row.implantAddPrice, row, markUp) * getImplantAddCount(row, implants))
}

/** A crown or bridge with all that belongs to it: porcelain is paid for each tooth that has it. */
export function tablePrice(row: DentureRow, markUp?: MarkUp | null, implants?: Implant[] | null): string | 0 {
  if (isEmpty(row.price)) return 0
  return yuanText(
    toCents(getMarkPrice(row, markUp, true)) +
      toCents(getImplantAddPrice(row, markUp, implants)) +
      toCents(row.porcelainCost) * (row.porcelainTeeth?.length ?? 0),
  )
}

export interface PostCoreRow {
  price?: Amount
  count?: Amount
  hasPorcelain?: boolean
  porcelainCost?: Amount
  porcelainTeeth?: unknown[] | null
}

/** Porcelain is paid once, on however many teeth it is. */
export function postCorePrice(row: PostCoreRow): string | 0 {
  if (isEmpty(row.price)) return 0
  const porcelain = row.hasPorcelain && row.porcelainTeeth?.length ? toCents(row.porcelainCost) : 0
  return yuanText(toCents(row.price) * (Number(row.count) || 0) + porcelain)
}

export interface ImplantRow extends Implant {
  implantType?: string
  /** The laboratory offers an abutment for this system, and the clinic buys it. */
  hasAnalog?: boolean
  analog?: boolean
  analogPrice?: Amount
  grindCost?: Amount
}

/** The abutment, or the work on one that the clinic sends; the deposit joins where the clinic sends no substitute. */
export function grindCostPrice(row: ImplantRow, sendsSubstitute?: boolean | null, deposit?: Amount): string {
  const base = toCents(row.analog && row.hasAnalog ? row.analogPrice : row.grindCost)
  return yuanText(base + (sendsSubstitute === false ? toCents(deposit) : 0))
}
