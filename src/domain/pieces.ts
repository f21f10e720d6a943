import type { Cents } from '@/domain/pay/bill'
import { toCents } from '@/utils/money'

/** How many are made for each jaw. Sports braces are for the upper one alone, and have a plain number. */
export type Pieces = number | { upSteps?: number; downSteps?: number }

export const piecesCount = (pieces: Pieces = 0): number =>
  typeof pieces === 'number' ? pieces : (pieces.upSteps ?? 0) + (pieces.downSteps ?? 0)

/** What so many braces or retainers cost; the price is for one piece, in yuan. */
export const piecesTotal = (price: unknown, pieces?: Pieces): Cents => toCents(price) * piecesCount(pieces)
