import type { SeriesRights } from '@/domain/records/brand'
import { asksForRebuild } from './jawRebuild'
import type { DiagnosisKey } from './record'

export interface CaseKind {
  /** A full-cycle case, which combines several treatments. */
  isCycle: boolean
  /** What the chosen series may use. */
  rights: SeriesRights
}

/** The questions that only some series ask. */
interface AskedQuestions {
  hasGMF: boolean
  mebrane: boolean
  tayuBuckle: boolean
}

export const askedQuestions = ({ isCycle, rights }: CaseKind): AskedQuestions => ({
  hasGMF: asksForRebuild(rights),
  mebrane: Boolean(rights.mebrane?.isEnabled),
  tayuBuckle: !isCycle && Boolean(rights.tayuBuckle?.isEnabled),
})

/** Numbered as the form and every view of the diagnosis show them. */
export function questionTitles({ hasGMF, mebrane, tayuBuckle }: AskedQuestions) {
  const first = hasGMF ? 2 : 1
  const upgrade = first + 6
  const remark = upgrade + Number(mebrane) + Number(tayuBuckle)
  return {
    hasGMF: '1.是否进行颌位重建',
    mainDesc: `${first}.主诉`,
    target: `${first + 1}.主要矫治目标`,
    badHabit: `${first + 2}.不良习惯`,
    willTarget: `${first + 2}.计划矫治牙颌`,
    except: `${first + 3}.颞下颌关节是否存在异常`,
    extractTooth: `${first + 4}.是否接受拔牙矫正`,
    orthodonticImplant: `${first + 5}.是否接受种植支抗钉`,
    mebrane: `${upgrade}.矫治器膜片材料选择`,
    tayuBuckle: `${upgrade + Number(mebrane)}.升级牵引系统【棠岳扣】`,
    remark: `${remark}.补充说明`,
    design: `${remark + 1}.方案设计`,
  } satisfies Partial<Record<DiagnosisKey, string>>
}
