/*
 * Fixed lists of choices for the aligner diagnosis: first the general questions, then the clinic's
 * detailed plan, then the laboratory's preferences and the products of full-cycle cases. A case
 * keeps only the number, so a text may be reworded, but a number can't be given to another choice
 * without changing what saved cases say. Numbers are unique within a list; whether they are also
 * unique across the lists of one question differs from question to question.
 */
import type { Choice } from '@/utils/tableTypes'

/** What the aligner diagnosis offers. Cases store the numbers; some texts end in a blank. */

const YES_NO: Choice[] = [
  { type: 1, text: '是' },
  { type: 2, text: '否' },
]

/**
 * "否" is 0 here, not 2 as in `YES_NO`, so a plain truth test can't tell it from a question left
 * open. The list of the same name in feedbackQuestions.ts gives 0 to a text that begins with "是",
 * so the two can't stand in for each other.
 */
export const isGMFList: Choice[] = [
  { type: 1, text: '是' },
  { type: 0, text: '否' },
]

export const mainDescList: Choice[] = [
  { type: 1, text: '牙齿不齐' },
  { type: 2, text: '牙间隙' },
  { type: 3, text: '嘴突' },
  { type: 4, text: '微笑不好看' },
  { type: 5, text: '反𬌗' },
  { type: 6, text: '开𬌗 ' },
  { type: 7, text: '后牙锁𬌗 ' },
  { type: 8, text: '其他' },
]

/**
 * "Other" is 6 here and 8 in `mainDescList`, and its text ends in a blank only here, so neither
 * number nor text finds it in both.
 */
export const targetList: Choice[] = [
  { type: 1, text: '排齐牙齿' },
  { type: 2, text: '关闭牙列间隙' },
  { type: 3, text: '改善前突面型' },
  { type: 4, text: '改善笑线' },
  { type: 5, text: '纠正反𬌗' },
  { type: 6, text: '其他 ' },
]

/**
 * `treatedRows` compares these numbers with the `jaw` of a row: 2 drops the rows about the lower
 * jaw, 3 those about the upper, and 1 keeps both.
 */
export const willTargetList: Choice[] = [
  { type: 1, text: '全颌' },
  { type: 2, text: '上颌' },
  { type: 3, text: '下颌' },
]

export const exceptList: Choice[] = [
  { type: 1, text: '无异常' },
  { type: 2, text: '异常' },
]

export const exelcymosisList: Choice[] = [
  { type: 1, text: '不拔牙' },
  { type: 2, text: '拔除以下牙齿' },
  { type: 3, text: '接受拔除智齿' },
]

/**
 * Shown in this order on purpose of the list, not of the numbers: sorting by `type` would put
 * "不使用" first.
 */
export const orthodonticImplantFirst: Choice[] = [
  { type: 2, text: '支抗钉辅助治疗' },
  { type: 1, text: '不使用' },
  { type: 3, text: '3D方案设计后再确定' },
]

/**
 * Number 3 is the upper front teeth here but "decide after the 3D plan" in
 * `orthodonticImplantFirst`, so the two answers can't share one list of numbers.
 */
export const orthodonticImplantSecond: Choice[] = [
  { type: 3, text: '上颌前牙' },
  { type: 4, text: '上颌左侧' },
  { type: 5, text: '上颌右侧' },
  { type: 6, text: '下颌前牙' },
  { type: 7, text: '下颌左侧' },
  { type: 8, text: '下颌右侧' },
]

/**
 * feedbackQuestions.ts has a list of the same name where 1 and 2 mean "不允许" and "允许"; the import
 * path decides what a number says.
 */
export const designList: Choice[] = [
  { type: 1, text: '临床制定详细方案' },
  { type: 2, text: '厂家3D方案设计后再确定' },
]

/* The clinic's detailed plan. */

export const noMoveToothList: Choice[] = [
  { type: 1, text: '无' },
  { type: 2, text: '不可移动牙位' },
]

export const noDesignToothList: Choice[] = [
  { type: 1, text: '无' },
  { type: 2, text: '不可设计牙齿' },
]

export const faceTypeList: Choice[] = [
  { type: 1, text: '维持' },
  { type: 2, text: '改善（可能需要较多邻面去釉或拔牙）' },
]

export const sagittalFirst: Choice[] = [
  { type: 1, text: '维持' },
  { type: 2, text: '只改善尖牙关系' },
  { type: 3, text: '改善尖牙和磨牙关系' },
  { type: 4, text: '调整到中性关系' },
]

/**
 * Numbers start above those of `sagittalFirst`, so 9 means "拔牙" in either list's company and the
 * two never collide.
 */
export const sagittalSecond: Choice[] = [
  { type: 6, text: '远移磨牙（需配合颌间牵引/颌内牵引）' },
  { type: 7, text: '咬合跳跃（需配合颌间牵引）' },
  { type: 8, text: '邻面去釉' },
  { type: 9, text: '拔牙' },
  { type: 10, text: '3D方案设计后再确定' },
]

export const coverList: Choice[] = [
  { type: 1, text: '维持' },
  { type: 2, text: '改善' },
]

export const coverToothFirst: Choice[] = [
  { type: 1, text: '维持' },
  { type: 2, text: '纠正开𬌗' },
  { type: 3, text: '改善深覆𬌗' },
  { type: 4, text: '纠正对刃𬌗' },
]

/**
 * The numbers run on through the follow-ups of this question: 6 to 8 here, 9 for `otherWay`, 10 to
 * 12 and 13 to 15 in the next two. A number alone therefore names its choice, and a new one must
 * avoid all of these.
 */
export const coverToothSecond1: Choice[] = [
  { type: 6, text: '只伸长前牙' },
  { type: 7, text: '只压低后牙（可能需要配合支抗钉）' },
  { type: 8, text: '伸长前牙并压低后牙（可能需要配合支抗钉）' },
]

export const coverToothSecond2: Choice[] = [
  { type: 10, text: '只压低前牙' },
  { type: 11, text: '压低前牙并升高后牙' },
  { type: 12, text: '平导辅助（覆盖大不适用）' },
]

export const coverToothSecond3: Choice[] = [
  { type: 13, text: '只伸长上颌前牙' },
  { type: 14, text: '只伸长下颌前牙' },
  { type: 15, text: '上下前牙都伸长 ' },
]

/** Ticked beside one of `coverToothSecond1` or `coverToothSecond2`. */
export const otherWay: Choice[] = [{ type: 9, text: '其他方式' }]

export const frontToothFirst: Choice[] = [
  { type: 1, text: '维持' },
  { type: 2, text: '纠正' },
]

export const frontToothSecond: Choice[] = [
  { type: 3, text: '只上前牙唇倾' },
  { type: 4, text: '只下颌前牙舌倾' },
  { type: 5, text: '上前牙唇倾下前牙内收 ' },
]

export const backToothFirst: Choice[] = [
  { type: 1, text: '维持' },
  { type: 2, text: '纠正' },
]

/**
 * Goes on from the 1 and 2 of `backToothFirst`, and `crossElastics` follows with 6, so the tick
 * beside a choice can be told from the choice.
 */
export const backToothSecond: Choice[] = [
  { type: 3, text: '只上颌颊倾/舌倾' },
  { type: 4, text: '只下颌颊倾/舌倾' },
  { type: 5, text: '上颌颊倾下颌舌倾/上颌舌倾下颌颊倾' },
]

/** Ticked beside one of `backToothSecond`. */
export const crossElastics: Choice[] = [{ type: 6, text: '交互牵引辅助' }]

/**
 * The jaws' follow-ups use 4 to 6 and 7 to 9, so a move to the patient's left is 5 for the upper
 * jaw and 8 for the lower.
 */
export const centerFirst: Choice[] = [
  { type: 1, text: '维持中线（可能需要邻面去釉）' },
  { type: 2, text: '改善中线（可能需要邻面去釉）' },
]

/** Upper jaw. */
export const centerSecond1: Choice[] = [
  { type: 4, text: '维持' },
  { type: 5, text: '向患者左侧移动' },
  { type: 6, text: '向患者右侧移动 ' },
]

/** Lower jaw. */
export const centerSecond2: Choice[] = [
  { type: 7, text: '维持' },
  { type: 8, text: '向患者左侧移动' },
  { type: 9, text: '向患者右侧移动 ' },
]

export const clearance: Choice[] = [
  { type: 1, text: '前牙内收' },
  { type: 2, text: '前牙内收、后牙近移' },
  { type: 3, text: '后牙近移' },
]

/**
 * Its 1 is also a number of `clearance`, so this tick has to be kept apart from that answer.
 */
export const reservedGap: Choice[] = [{ type: 1, text: '预留间隙' }]

export const crowded: Choice[] = [
  { type: 1, text: '扩弓' },
  { type: 2, text: '唇展' },
  { type: 3, text: '邻面去釉' },
  { type: 4, text: '磨牙远移' },
]

/** Where enamel is removed: first of all, if need be, or not at all. Each side stands in one of the three. */
export const crowdedSecond1: Choice[] = [
  { type: 1, text: '首选左侧前牙' },
  { type: 2, text: '首选右侧前牙' },
  { type: 3, text: '首选左侧后牙' },
  { type: 4, text: '首选右侧后牙' },
]

/**
 * A number means the same place in all three lists, such as 2 for the right front teeth. That lets
 * places be compared across them, but the number alone doesn't say which list it was ticked in.
 */
export const crowdedSecond3: Choice[] = [
  { type: 1, text: '可选左侧前牙' },
  { type: 2, text: '可选右侧前牙' },
  { type: 3, text: '可选左侧后牙' },
  { type: 4, text: '可选右侧后牙' },
]

export const crowdedSecond4: Choice[] = [
  { type: 1, text: '不片左侧前牙' },
  { type: 2, text: '不片右侧前牙' },
  { type: 3, text: '不片左侧后牙' },
  { type: 4, text: '不片右侧后牙' },
]

/** Where molars are moved back. */
export const crowdedSecond2: Choice[] = [
  { type: 9, text: '左侧' },
  { type: 10, text: '右侧' },
]

/* What the laboratory goes by when it makes the plan. */

export type PreferenceKey =
  'crowdRemovalMethod' | 'repairSpaceForSmall' | 'repairSpaceForMissing' | 'prioritizeBeautyOrFunc'

/**
 * `type` is the name of the preference here, while the `type` of each entry in `content` is the
 * number to store.
 */
interface Preference {
  title: string
  type: PreferenceKey
  multiple: boolean
  content: Choice[]
}

/**
 * The titles carry their own numbers, so moving an entry means renumbering them. Both questions
 * about space share the `YES_NO` array, and a change to it shows in each.
 */
export const designChild: Preference[] = [
  {
    title: '1.如存在拥挤，倾向于哪些方式解除（可多选）',
    type: 'crowdRemovalMethod',
    multiple: true,
    content: [
      { type: 1, text: '邻面去釉' },
      { type: 2, text: '扩弓' },
      { type: 3, text: '推磨牙向后（如有智齿则拔除）' },
      { type: 4, text: '拔正畸牙（除智齿以外的牙齿）' },
    ],
  },
  {
    title: '2.如存在过小牙，是否考虑预留修复空间',
    type: 'repairSpaceForSmall',
    multiple: false,
    content: YES_NO,
  },
  {
    title: '3.如存在缺失牙，是否考虑预留修复空间',
    type: 'repairSpaceForMissing',
    multiple: false,
    content: YES_NO,
  },
  {
    title: '4.当美观和功能不能兼得时，优先考虑',
    type: 'prioritizeBeautyOrFunc',
    multiple: false,
    content: [
      { type: 1, text: '美观' },
      { type: 2, text: '功能' },
    ],
  },
]

/* Products that go with a full-cycle case. */

export const childProductTypeList: Choice[] = [
  { type: 0, text: '无需启用' },
  { type: 1, text: '病例评估后确认' },
  { type: 2, text: '添加产品' },
]

/**
 * The same array under a second name, not a copy: a choice added to one is in both.
 */
export const applianceProductList: Choice[] = childProductTypeList
