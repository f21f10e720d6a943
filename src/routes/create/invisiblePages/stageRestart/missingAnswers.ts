import type { AskedQuestions } from '@/domain/diagnosis/feedbackQuestions'
import type { StageFeedback } from '@/domain/diagnosis/stageFeedback'
import { isEmpty } from '@/utils/values'

/** What the review lists as missing, in its order. */
const REVIEW_ITEMS = [
  '矫治器佩戴情况',
  '佩戴步骤',
  '附件调整',
  '牙列间隙',
  '颞下颌关节是否存在异常',
  '本次调整的设计要求',
  '去釉量记录',
  '矫治器膜片选择',
  '是否颌位重建结束，进入二期咬合调整',
] as const

interface Rule {
  /** The question that the form leads to. */
  field: string
  /** Without it the form lets the answer pass. */
  toast?: string
  /** Without it the review does. */
  item?: (typeof REVIEW_ITEMS)[number]
  missing: (info: StageFeedback, asked: AskedQuestions) => boolean
}

/** In the order in which the form names what is missing. */
const RULES: Rule[] = [
  {
    field: 'wearing',
    toast: '请选择当前矫治器佩戴情况',
    item: '矫治器佩戴情况',
    missing: ({ wearing }, asked) => asked.wearing && isEmpty(wearing),
  },
  {
    field: 'upStep',
    toast: '请填写上颌已佩戴步数',
    item: '佩戴步骤',
    missing: ({ upStep, upTotalStep }, asked) => asked.wearing && upTotalStep !== -1 && isEmpty(upStep),
  },
  {
    field: 'downStep',
    toast: '请填写下颌已佩戴步数',
    item: '佩戴步骤',
    missing: ({ downStep, dowTotalStep }, asked) => asked.wearing && dowTotalStep !== -1 && isEmpty(downStep),
  },
  { field: 'attach', toast: '请选择附件调整内容', item: '附件调整', missing: ({ attach }) => isEmpty(attach) },
  {
    field: 'except',
    toast: '请选择颞下颌关节是否存在异常',
    item: '颞下颌关节是否存在异常',
    missing: ({ except }) => isEmpty(except),
  },
  {
    field: 'thisDesign',
    toast: '请选择本次调整的设计要求',
    item: '本次调整的设计要求',
    missing: ({ thisDesign }) => isEmpty(thisDesign),
  },
  { field: 'deglaze', toast: '请选择去釉量记录', item: '去釉量记录', missing: ({ deglaze }) => isEmpty(deglaze) },
  {
    field: 'attach',
    toast: '请选择需要保留的附件牙齿',
    item: '附件调整',
    missing: ({ attach, dental }) => attach === 2 && !dental.flat().some(({ noDesignTooth }) => noDesignTooth),
  },
  { field: 'clearance', toast: '请填写牙列间隙', item: '牙列间隙', missing: ({ clearance }) => isEmpty(clearance) },
  {
    field: 'clearance',
    toast: '请填写牙列间隙',
    missing: ({ clearance, spaces }) => clearance === 2 && !Object.values(spaces).some((space) => Number(space) > 0),
  },
  {
    field: 'except',
    toast: '请输入颞下颌关节异常描述',
    missing: ({ except, exceptRemark }) => except === 2 && isEmpty(exceptRemark),
  },
  {
    field: 'thisDesign',
    toast: '请输入本次调整的设计要求',
    item: '本次调整的设计要求',
    missing: ({ thisDesign, thisDesignRemark }) => thisDesign === 2 && isEmpty(thisDesignRemark),
  },
  {
    field: 'deglaze',
    item: '去釉量记录',
    missing: ({ deglaze, slices }) => deglaze === 2 && Object.values(slices).every(isEmpty),
  },
  {
    field: 'mebrane',
    toast: '矫治器膜片材料不能为空',
    item: '矫治器膜片选择',
    missing: ({ mebrane }, asked) => asked.mebrane && isEmpty(mebrane),
  },
  {
    field: 'tayuBuckle',
    toast: '棠岳扣选项不能为空',
    missing: ({ tayuBuckle }, asked) => asked.tayuBuckle && isEmpty(tayuBuckle),
  },
  {
    field: 'hasGMF',
    toast: '请选择是否颌位重建结束，进入二期咬合调整',
    item: '是否颌位重建结束，进入二期咬合调整',
    missing: ({ hasGMF }, asked) => asked.hasGMF && isEmpty(hasGMF),
  },
]

/** What the form asks for next: the question, and what to tell the user. */
export const firstMissing = (info: StageFeedback, asked: AskedQuestions) =>
  RULES.find(({ toast, missing }) => toast && missing(info, asked))

export function missingItems(info: StageFeedback, asked: AskedQuestions): string[] {
  const items = RULES.filter(({ missing }) => missing(info, asked)).map(({ item }) => item)
  return REVIEW_ITEMS.filter((item) => items.includes(item))
}
