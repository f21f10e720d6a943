/*
 * Lists, as plain data, the eleven questions of a plan in their numbered order. Each row of a
 * question pairs a list of choices with the field of the diagnosis that takes the answer. The
 * questions marked `required` are the ones that `CLINIC_PLAN` in `rules.ts` checks; the flag
 * enforces nothing here, so the two have to change together. Follow-ups that an answer opens are
 * kept in `SUB_QUESTIONS`, under the same field names.
 */
import type { Choice } from '@/utils/tableTypes'
import type { ChoiceRow } from './choiceRow'
import * as options from './options'
import type { DiagnosisKey } from './record'

interface PlanQuestion {
  title: string
  note?: string
  /** Full-cycle cases may leave it open. */
  required?: boolean
  rows: ChoiceRow[]
  /** The answer 2 marks teeth on a chart; answer and mark have one name. */
  teeth?: 'noMoveTooth' | 'noDesignTooth'
  /** The gaps to reserve are ticked on a chart. */
  gaps?: boolean
}

/**
 * Both rows offer the same list but fill separate fields, so each jaw is answered on its own. The
 * numbers are those of `willTarget`, 2 upper and 3 lower: question 11 gets `crowdedUp` with jaw 2,
 * then `crowdedDown` with jaw 3.
 */
const eachJaw = (list: Choice[], upper: DiagnosisKey, lower: DiagnosisKey): ChoiceRow[] => [
  { label: '上颌：', list, field: upper, jaw: 2 },
  { label: '下颌：', list, field: lower, jaw: 3 },
]

/** What the clinic answers when it makes the plan itself. */
export const PLAN_QUESTIONS: PlanQuestion[] = [
  {
    title: '1.不可移动牙齿',
    note: '烤瓷牙、修复桥体、种植牙等无法移动牙齿',
    required: true,
    rows: [{ list: options.noMoveToothList, field: 'noMoveTooth' }],
    teeth: 'noMoveTooth',
  },
  {
    title: '2.不可设计附件牙齿',
    note: '烤瓷牙、修复桥体等无法粘贴附件',
    required: true,
    rows: [{ list: options.noDesignToothList, field: 'noDesignTooth' }],
    teeth: 'noDesignTooth',
  },
  { title: '3.面型', required: true, rows: [{ list: options.faceTypeList, field: 'faceType' }] },
  {
    title: '4.矢状关系',
    required: true,
    rows: [
      { label: '左侧：', list: options.sagittalFirst, field: 'sagittalLeft' },
      { label: '右侧：', list: options.sagittalFirst, field: 'sagittalRight' },
    ],
  },
  { title: '5.覆盖', required: true, rows: [{ list: options.coverList, field: 'cover' }] },
  { title: '6.覆𬌗/ 对刃𬌗', rows: [{ list: options.coverToothFirst, field: 'coverTooth' }] },
  { title: '7.前牙反𬌗', rows: [{ list: options.frontToothFirst, field: 'fistTooth' }] },
  { title: '8.后牙反𬌗/锁𬌗', rows: [{ list: options.backToothFirst, field: 'lastTooth' }] },
  { title: '9.中线', rows: [{ list: options.centerFirst, field: 'center' }] },
  {
    title: '10.间隙',
    rows: [
      ...eachJaw(options.clearance, 'clearanceUp', 'clearanceDown'),
      { list: options.reservedGap, field: 'clearanceCheck' },
    ],
    gaps: true,
  },
  { title: '11.拥挤的矫治', rows: eachJaw(options.crowded, 'crowdedUp', 'crowdedDown') },
]
