import { isEmpty } from '@/utils/values'

/** One kind of trainer that is made for a child. */
export interface ProducedPiece {
  color?: string
  size?: string | null
  num?: number
}

export const pieceText = ({ color, size, num }: ProducedPiece): string =>
  [!isEmpty(color) && `颜色：${color}`, !isEmpty(size) && `尺寸：${size}`, `数量：${num || 1}`]
    .filter(Boolean)
    .join('；')
