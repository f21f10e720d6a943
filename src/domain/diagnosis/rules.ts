/*
 * Decides which answers a diagnosis still lacks, from ordered tables of rules that each test one
 * gap. `planRules` picks the table for the plan by who makes it and by the kind of case, and it is
 * checked after `BASICS`. `firstMissing` stops at the first rule that fails and gives the form a
 * field and a message, so the order of the tables is the order in which a user is prompted.
 * `missingItems` runs all the rules over a stored record and reports in the order of
 * `REVIEW_ITEMS` instead.
 */
import type { ToothRecord } from '@/domain/teeth/toothChart'
import { isEmpty } from '@/utils/values'
import type { PreferenceKey } from './options'
import { type CaseKind, askedQuestions } from './questions'
import {
  type CombinedAppliance,
  type DiagnosisInfo,
  type DiagnosisKey,
  isBlank,
  ordered,
  readDiagnosis,
} from './record'

/** What the review lists as missing, in its order. */
const REVIEW_ITEMS = [
  '是否进行颌位重建',
  '主诉',
  '主要矫治目标',
  '计划矫治牙颌',
  '颞下颌关节是否存在异常',
  '是否接受拔牙矫正',
  '矫治器膜片材料选择',
  '棠岳扣',
  '方案设计',
  '儿童硅胶产品选择',
  '活动矫治器选择',
  '颌位重建装置选择类型',
  '如存在拥挤，倾向于那些方式解除',
  '如果存在过小牙，是否考虑预留修复空间',
  '如果存在缺失牙，是否考虑预留修复空间',
  '当美观和功能不能兼得时，优先考虑',
] as const

/**
 * Derived from the list, so a rule whose `item` differs from it by one character does not compile.
 */
type ReviewItem = (typeof REVIEW_ITEMS)[number]

interface Rule {
  /** The answer that is missing; the form scrolls to it. */
  field: DiagnosisKey
  /**
   * A function where the message depends on which detail is lacking; it is called only once
   * `missing` has returned true.
   */
  toast: string | ((info: DiagnosisInfo) => string)
  /** A rule about the plan may have none: the review lists the plan as a whole. */
  item?: ReviewItem
  /**
   * True when the answer is lacking. A question that this kind of case is not asked must give
   * false here, or the form could never be completed.
   */
  missing: (info: DiagnosisInfo, kind: CaseKind) => boolean
}

/**
 * A remark is demanded only when the choice stands alone: for 8, the list [8] gives true, while
 * [3, 8] and [] give false.
 */
const only = (chosen: number[], choice: number) => chosen.length === 1 && chosen[0] === choice

/**
 * One marked tooth anywhere on the chart is enough; an empty chart has none.
 */
const isMarked = ({ dental }: DiagnosisInfo, mark: keyof ToothRecord) => dental.flat().some((tooth) => tooth[mark])

/** What the first appliance with a gap lacks. */
function applianceGap(products: CombinedAppliance[]): string {
  // Products with the number 0 or without a number are passed over, so their unfinished details
  // block nothing.
  const chosen = ordered(products)
  if (!chosen.length) return '请添加活动矫治器产品'
  for (const { name, colorEnable, rubberTrayColor, dentalJaw, accessory, accessoryList } of chosen) {
    if (colorEnable && isEmpty(rubberTrayColor?.name)) return `产品 ${name} 未选择胶托颜色`
    if (isEmpty(dentalJaw)) return `产品 ${name} 未选择制作牙颌`
    if (isEmpty(accessory)) return `产品 ${name} 未选择配件需求`
    // Accessory answer 2 needs at least one entry in the list; other answers pass without it.
    if (accessory === 2 && !accessoryList?.length) return `产品 ${name} 未添加配件`
  }
  // The empty string means no gap: the rule turns this result into its test and also uses it as
  // its message.
  return ''
}

/** In the order in which the form names what is missing. */
const BASICS: Rule[] = [
  {
    field: 'hasGMF',
    toast: '请选择是否进行颌位重建',
    item: '是否进行颌位重建',
    missing: ({ hasGMF }, kind) => askedQuestions(kind).hasGMF && isEmpty(hasGMF),
  },
  {
    field: 'mainRemark',
    toast: '请输入主诉备注',
    item: '主诉',
    missing: ({ mainDesc, mainRemark }) => only(mainDesc, 8) && !mainRemark,
  },
  {
    field: 'targetRemark',
    toast: '请输入主要矫治目标备注',
    item: '主要矫治目标',
    missing: ({ target, targetRemark }) => only(target, 6) && !targetRemark,
  },
  { field: 'mainDesc', toast: '主诉不能为空', item: '主诉', missing: ({ mainDesc }) => isBlank(mainDesc) },
  {
    field: 'target',
    toast: '主要矫治目标不能为空',
    item: '主要矫治目标',
    missing: ({ target }) => isBlank(target),
  },
  {
    field: 'willTarget',
    toast: '计划矫治牙颌不能为空',
    item: '计划矫治牙颌',
    // `fitToKind` sets this to 1 for full-cycle cases, so only the others have to answer.
    missing: ({ willTarget }, { isCycle }) => !isCycle && isEmpty(willTarget),
  },
  {
    field: 'except',
    toast: '颞下颌关节是否存在异常不能为空',
    item: '颞下颌关节是否存在异常',
    missing: ({ except }, { isCycle }) => !isCycle && isEmpty(except),
  },
  {
    field: 'extractTooth',
    toast: '是否接受拔牙矫正不能为空',
    item: '是否接受拔牙矫正',
    missing: ({ extractTooth }) => isEmpty(extractTooth),
  },
  {
    field: 'tayuBuckle',
    toast: '棠岳扣选项不能为空',
    item: '棠岳扣',
    missing: ({ tayuBuckle }, kind) => askedQuestions(kind).tayuBuckle && isEmpty(tayuBuckle),
  },
  {
    field: 'mebrane',
    toast: '矫治器膜片材料选择不能为空',
    item: '矫治器膜片材料选择',
    missing: ({ mebrane }, kind) => askedQuestions(kind).mebrane && isEmpty(mebrane),
  },
  { field: 'design', toast: '方案设计不能为空', item: '方案设计', missing: ({ design }) => isEmpty(design) },
  {
    field: 'extractTooth',
    toast: '请选择需要拔除牙齿',
    item: '是否接受拔牙矫正',
    // Answer 2 also needs a tooth marked on the chart. As the last of the basics, it is raised by
    // the form only after the plain questions are answered.
    missing: (info) => info.extractTooth === 2 && !isMarked(info, 'exelcymosisInfo'),
  },
]

/** The clinic's plan of a full-cycle case: the products count, the rest is optional. */
const CYCLE_PLAN: Rule[] = [
  {
    field: 'childProductType',
    toast: '儿童硅胶产品不可为空',
    item: '儿童硅胶产品选择',
    missing: ({ childProductType }) => isEmpty(childProductType),
  },
  {
    field: 'childProductType',
    toast: '请添加儿童硅胶产品',
    item: '儿童硅胶产品选择',
    missing: ({ childProductType, childProduct }) => childProductType === 2 && !ordered(childProduct).length,
  },
  {
    field: 'applianceProductType',
    toast: '活动矫治器不可为空',
    item: '活动矫治器选择',
    missing: ({ applianceProductType }) => isEmpty(applianceProductType),
  },
  {
    field: 'applianceProductType',
    toast: ({ applianceProduct }) => applianceGap(applianceProduct),
    item: '活动矫治器选择',
    missing: ({ applianceProductType, applianceProduct }) =>
      applianceProductType === 2 && Boolean(applianceGap(applianceProduct)),
  },
  {
    field: 'isUsedJawPosition',
    toast: '请选择隐形正畸颌位重置装置内容',
    item: '颌位重建装置选择类型',
    missing: ({ isUsedJawPosition, jawPositionTypes }) => isUsedJawPosition && !jawPositionTypes.length,
  },
]

/**
 * These rules carry no `item`, so in the review a failure shows only as '方案设计'.
 */
const CLINIC_PLAN: Rule[] = [
  { field: 'noMoveTooth', toast: '不可移动牙齿不可为空', missing: ({ noMoveTooth }) => isEmpty(noMoveTooth) },
  {
    field: 'noMoveTooth',
    toast: '请选择不可移动牙位',
    missing: (info) => info.noMoveTooth === 2 && !isMarked(info, 'noMoveTooth'),
  },
  { field: 'noDesignTooth', toast: '不可设计附件牙齿不可为空', missing: ({ noDesignTooth }) => isEmpty(noDesignTooth) },
  {
    field: 'noDesignTooth',
    toast: '请选择不可设计附件牙齿',
    missing: (info) => info.noDesignTooth === 2 && !isMarked(info, 'noDesignTooth'),
  },
  { field: 'faceType', toast: '面型不可为空', missing: ({ faceType }) => isEmpty(faceType) },
  {
    field: 'sagittalLeft',
    toast: '矢状关系不可为空',
    // One answered side is enough: left 1 with right null passes, both null fails.
    missing: ({ sagittalLeft, sagittalRight }) => isEmpty(sagittalLeft) && isEmpty(sagittalRight),
  },
  {
    field: 'sagittalLeft',
    toast: '请完善左侧矢状关系',
    // Answers above 1 open a sub-question that must be filled. Null counts as 0 here and passes,
    // so an unanswered side is left to the rule above; 3 with an empty list fails.
    missing: ({ sagittalLeft, sagittalLeftChild }) => Number(sagittalLeft) > 1 && !sagittalLeftChild.length,
  },
  {
    field: 'sagittalRight',
    toast: '请完善右侧矢状关系',
    missing: ({ sagittalRight, sagittalRightChild }) => Number(sagittalRight) > 1 && !sagittalRightChild.length,
  },
  { field: 'cover', toast: '覆盖不可为空', missing: ({ cover }) => isEmpty(cover) },
]

/**
 * The question and the item are passed separately because the message and the review word some of
 * them differently. `isBlank` serves both shapes of answer, a null choice and an empty list.
 */
const preference = (field: PreferenceKey, question: string, item: ReviewItem): Rule => ({
  field,
  toast: `${question}不能为空`,
  item,
  missing: (info) => isBlank(info[field]),
})

const LABORATORY_PLAN: Rule[] = [
  preference('crowdRemovalMethod', '如存在拥挤，倾向于哪些方式解除', '如存在拥挤，倾向于那些方式解除'),
  preference('repairSpaceForSmall', '如存在过小牙，是否考虑预留修复空间', '如果存在过小牙，是否考虑预留修复空间'),
  preference('repairSpaceForMissing', '如存在缺失牙，是否考虑预留修复空间', '如果存在缺失牙，是否考虑预留修复空间'),
  preference('prioritizeBeautyOrFunc', '当美观和功能不能兼得时，优先考虑', '当美观和功能不能兼得时，优先考虑'),
]

/**
 * Without a choice of who makes the plan there are no plan rules; the `design` rule in `BASICS`
 * reports that gap.
 */
function planRules({ design }: DiagnosisInfo, { isCycle }: CaseKind): Rule[] {
  if (design === 1) return isCycle ? CYCLE_PLAN : CLINIC_PLAN
  return design === 2 ? LABORATORY_PLAN : []
}

/** What the form asks for next: the answer, and what to tell the user. */
export function firstMissing(info: DiagnosisInfo, kind: CaseKind): { field: DiagnosisKey; toast: string } | undefined {
  // Basics come first, so a gap in the plan is named only when no basic answer is lacking.
  const rule = [...BASICS, ...planRules(info, kind)].find(({ missing }) => missing(info, kind))
  return rule && { field: rule.field, toast: typeof rule.toast === 'string' ? rule.toast : rule.toast(info) }
}

/** What the review lists as missing of a stored diagnosis; empty for a complete one. */
export function missingItems(saved: Partial<DiagnosisInfo> | null | undefined, kind: CaseKind): ReviewItem[] {
  // Fills absent fields with their blank values, so rules can read the length of a list even when
  // nothing was saved.
  const info = readDiagnosis(saved)
  const failed = (rules: Rule[]) => rules.filter(({ missing }) => missing(info, kind))
  const plan = failed(planRules(info, kind))
  const items = [...failed(BASICS), ...plan].map(({ item }) => item)
  // Filtering the fixed list sets the order and drops repeats, as two rules may share one item.
  // Any failed plan rule also adds '方案设计': a clinic plan lacking just `faceType` yields that item
  // alone, while a laboratory plan lacking one preference yields it and the preference's own item.
  return REVIEW_ITEMS.filter((item) => items.includes(item) || (item === '方案设计' && plan.length > 0))
}
