import { productOf } from '@/domain/products'
import { picture } from '@/utils/picture'

const REPORT = 4

/** The picture beside a design plan, by the order's type; a report is a document. */
export function planIcon(orderType: unknown, programType?: unknown): string | undefined {
  const file = programType === REPORT ? 'pdf-icon.png' : productOf(orderType)?.planIcon
  return file && picture(file)
}
