import type { Placement } from '@/api/production'
import { INVISIBLE_ACTIVE_TYPE } from '@/domain/aligner/membranes'
import type { AttachedProduction } from '@/domain/production/attachedProduction'
import { AURORA } from '@/domain/production/aurora'

/*
 * Extra pieces of a running case, as they are chosen kind by kind and jaw by jaw.
 */

export type Jaw = 'Up' | 'Down'
export type Kind = 'activeA' | 'active' | 'retainer' | 'template'

export interface Piece {
  /** Single pieces have a first step only. */
  first?: number
  last?: number
  /** Not to be made. */
  off: boolean
}

export type Pieces = Record<`${Kind}${Jaw}`, Piece>

export interface KindRow {
  kind: Kind
  title: string
  /** Of several steps in a row. */
  isRange?: true
}

const [soft, hard] = INVISIBLE_ACTIVE_TYPE

export const kindRows = (series: string): KindRow[] => [
  ...(series === AURORA ? [{ kind: 'activeA', title: soft.title, isRange: true } as const] : []),
  { kind: 'active', title: series === AURORA ? hard.title : '矫治器', isRange: true },
  { kind: 'retainer', title: '保持器' },
  { kind: 'template', title: '模板' },
]

/** Of a jaw without steps. */
export const NO_STEPS = -1

/** Nothing is made at first; with one jaw it goes without saying for the other alone. */
export function newPieces(plan: Placement['programSteps']): Pieces {
  const untreated = plan?.upTotalSteps === NO_STEPS ? 'Up' : plan?.downTotalSteps === NO_STEPS && 'Down'
  const piece = (jaw: Jaw): Piece => ({ off: !untreated || jaw === untreated })
  return {
    activeAUp: piece('Up'),
    activeADown: piece('Down'),
    activeUp: piece('Up'),
    activeDown: piece('Down'),
    retainerUp: piece('Up'),
    retainerDown: piece('Down'),
    templateUp: piece('Up'),
    templateDown: piece('Down'),
  }
}

/** The last step of a range follows the first one, so that one aligner takes one number. */
export function fromStep({ last }: Piece, first: number | undefined): Piece {
  return { first, last: first === undefined ? last : Math.max(last ?? first, first), off: false }
}

export function toStep({ first }: Piece, last: number | undefined): Piece {
  return { first: last === undefined ? first : (first ?? 0), last, off: false }
}

const isEmptyPiece = ({ first, last }: Piece) => first === undefined && last === undefined

/** What keeps the pieces from being ordered. */
export function piecesFault(pieces: Pieces, series: string): string | undefined {
  const all = Object.values(pieces)
  if (all.every(({ off }) => off)) return '附加生产至少选择一项下单'
  if (all.every(isEmptyPiece)) return '生产项不能全为空'
  const lacksStep = ({ first, last }: Piece) => (first === undefined) !== (last === undefined)
  for (const { kind, title } of kindRows(series).filter(({ isRange }) => isRange)) {
    if (lacksStep(pieces[`${kind}Up`])) return `上颌${title}缺少步数`
    if (lacksStep(pieces[`${kind}Down`])) return `下颌${title}缺少步数`
  }
}

/** As the laboratory reads them: what is not made is an empty text. */
export function orderedPieces(pieces: Pieces): AttachedProduction {
  const range = ({ first, last }: Piece) => ({ stepStart: first ?? '', stepEnd: last ?? '' })
  const single = ({ first }: Piece) => first ?? ''
  return {
    activeDown: range(pieces.activeDown),
    activeUp: range(pieces.activeUp),
    activeADown: range(pieces.activeADown),
    activeAUp: range(pieces.activeAUp),
    templateUp: single(pieces.templateUp),
    templateDown: single(pieces.templateDown),
    retainerUp: single(pieces.retainerUp),
    retainerDown: single(pieces.retainerDown),
  }
}
