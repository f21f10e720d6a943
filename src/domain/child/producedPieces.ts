import { toRecord } from '@/utils/records'
import { type Id, isEmpty } from '@/utils/values'

/** One kind of trainer that is made for a child. */
export interface ProducedPiece {
  /** Of a ready-made product. */
  productName?: string
  color?: string
  size?: string | null
  num?: number
}

export const pieceText = ({ productName, color, size, num }: ProducedPiece): string =>
  [productName, !isEmpty(color) && `颜色：${color}`, !isEmpty(size) && `尺寸：${size}`, `数量：${num || 1}`]
    .filter(Boolean)
    .join('；')

/** Which steps of the treatment are made once more. */
export function attachedSteps({ attachInfo }: { attachInfo?: unknown }): string {
  const steps = (toRecord(attachInfo)?.steps ?? []) as Id[]
  return steps.map((step) => `第${step}步`).join('、')
}
