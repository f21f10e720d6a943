import type { SeriesRights } from '@/api/records/brand'
import { asksForRebuild } from './jawRebuild'
import type { DiagnosisKey } from './record'

export interface CaseKind {
  /** A full-cycle case, which combines several treatments. */
  isCycle: boolean
  /** What the chosen series may use. */
  rights: SeriesRights
}

/** The questions that only some series ask. */
export interface AskedQuestions {
  hasGMF: boolean
  mebrane: boolean
  tayuBuckle: boolean
}

export const askedQuestions = ({ isCycle, rights }: CaseKind): AskedQuestions => ({
  hasGMF: asksForRebuild(rights),
  mebrane: Boolean(rights.mebrane?.isEnabled),
  tayuBuckle: !isCycle && Boolean(rights.tayuBuckle?.isEnabled),
})

/** Numbers as the form and every view of the diagnosis show them. */
export function questionNumbers({ hasGMF, mebrane, tayuBuckle }: AskedQuestions) {
  const first = hasGMF ? 2 : 1
  const remark = first + 6 + Number(mebrane) + Number(tayuBuckle)
  return {
    hasGMF: 1,
    mainDesc: first,
    target: first + 1,
    badHabit: first + 2,
    willTarget: first + 2,
    except: first + 3,
    extractTooth: first + 4,
    orthodonticImplant: first + 5,
    mebrane: first + 6,
    tayuBuckle: first + 6 + Number(mebrane),
    remark,
    design: remark + 1,
  } satisfies Partial<Record<DiagnosisKey, number>>
}
