import type { Choice, Texts } from '@/utils/tableTypes'

export interface ParentChoice extends Choice {
  children?: readonly Choice[]
}

export const AIReportOptions: readonly Choice[] = [
  { type: 2, text: '直接生产' },
  { type: 1, text: '先出报告/方案再生产' },
]

export const mainDescOptions: readonly Choice[] = [
  { type: 1, text: '牙齿不齐' },
  { type: 2, text: '反𬌗' },
  { type: 3, text: '不良习惯' },
  { type: 4, text: '牙弓狭窄' },
  { type: 5, text: '面型不好看' },
  { type: 6, text: '开𬌗' },
  { type: 7, text: '偏𬌗' },
  { type: 8, text: '其他' },
]

export const targetOptions: readonly Choice[] = [
  { type: 1, text: '排齐牙齿' },
  { type: 2, text: '改善反𬌗' },
  { type: 3, text: '消除不良习惯' },
  { type: 4, text: '调整弓形' },
  { type: 5, text: '改善开𬌗' },
  { type: 6, text: '改善偏𬌗' },
  { type: 7, text: '调整面型' },
  { type: 8, text: '其他' },
]

export const complyOptions: readonly Choice[] = [
  { type: 1, text: '良好' },
  { type: 2, text: '一般' },
  { type: 3, text: '较差' },
  { type: 4, text: '无法判断' },
]

export const pastHistoryOptions: readonly Choice[] = [
  { type: 1, text: '无' },
  { type: 2, text: '外伤史' },
  { type: 3, text: '过敏史' },
  { type: 4, text: '鼻咽部治疗史' },
  { type: 5, text: '全身性疾病史' },
  { type: 6, text: '家族遗传史' },
  { type: 7, text: '其他' },
]

/** Findings of the jaw joint. */
export const TMJAbnormalOptions: readonly ParentChoice[] = [
  { type: 1, text: '无异常' },
  {
    type: 2,
    text: '开口度异常',
    children: [
      { type: 1, text: '偏大' },
      { type: 2, text: '偏小' },
    ],
  },
  {
    type: 3,
    text: '开口型异常',
    children: [
      { type: 1, text: '偏左' },
      { type: 2, text: '偏右' },
      { type: 3, text: '闪电状' },
    ],
  },
  {
    type: 4,
    text: '关节疼痛',
    children: [
      { type: 1, text: '左边' },
      { type: 2, text: '右边' },
      { type: 3, text: '双侧' },
    ],
  },
  { type: 5, text: '其他' },
]

export const softTissueAbnormalOptions: readonly ParentChoice[] = [
  { type: 1, text: '无异常' },
  {
    type: 2,
    text: '咬肌异常',
    children: [
      { type: 1, text: '按压疼痛' },
      { type: 2, text: '张口疼痛' },
    ],
  },
  {
    type: 3,
    text: '舌系带异常',
    children: [
      { type: 1, text: '偏长' },
      { type: 2, text: '偏短' },
    ],
  },
  {
    type: 4,
    text: '扁桃体异常',
    children: [
      { type: 1, text: 'I' },
      { type: 2, text: 'II' },
      { type: 3, text: 'III' },
    ],
  },
  {
    type: 5,
    text: '舌肌异常',
    children: [
      { type: 1, text: '伸舌偏斜' },
      { type: 2, text: '舌肌震颤' },
      { type: 3, text: '伸舌困难' },
    ],
  },
  { type: 6, text: '其他' },
]

/** What a restart adds to an appliance or takes away from it. */
export const designOptions: readonly Choice[] = [
  { type: 1, text: '后挡' },
  { type: 2, text: '后刺' },
  { type: 3, text: '颊屏' },
  { type: 4, text: '颌垫' },
  { type: 5, text: '腭顶' },
  { type: 6, text: '呼吸孔' },
  { type: 7, text: '壁厚' },
]

export const currentWearType: readonly Choice[] = [
  { type: 1, text: '可佩戴，无牙弓生长限制' },
  { type: 2, text: '可佩戴，限制牙弓的发育' },
  { type: 3, text: '不可佩戴，大小高度宽度不合适' },
]

export const CHANGED_PLAN = 2
export const currentDesignType: readonly Choice[] = [
  { type: 1, text: '维持原有矫治计划' },
  { type: CHANGED_PLAN, text: '更改矫治计划' },
]

/** Per question the option that owns its remark. */
export const remarkResetKey = { mainDesc: 8, target: 8, pastHistory: 7, TMJAbnormal: 5, softTissueAbnormal: 6 } as const

/** Per question the option that nothing was found: it stands alone. */
export const nothingKey: { [question in keyof typeof remarkResetKey]?: number } = {
  pastHistory: 1,
  TMJAbnormal: 1,
  softTissueAbnormal: 1,
}

/** Questions whose options ask on: `editValue` lists those options, the numbers name the field of each answer. */
export const popupKey = {
  TMJAbnormal: { editValue: [2, 3, 4], 2: 'openDegree', 3: 'openType', 4: 'jointPain' },
  softTissueAbnormal: {
    editValue: [2, 3, 4, 5],
    2: 'masseterMuscle',
    3: 'lingualFrenum',
    4: 'tonsil',
    5: 'lingualis',
  },
} as const

export const popupTitle: Readonly<Record<keyof typeof popupKey, Texts>> = {
  TMJAbnormal: { 2: '开口度异常', 3: '开口型异常', 4: '关节疼痛' },
  softTissueAbnormal: { 2: '咬肌异常', 3: '舌系带异常', 4: '扁桃体异常', 5: '舌肌异常' },
}
