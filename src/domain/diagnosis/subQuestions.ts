/*
 * Maps an answer of the design to the further questions it opens, and turns what was answered
 * there into text. `SUB_QUESTIONS` is looked up by the question's field and then by the number
 * chosen. Its rows say where each detail is stored, with `at` naming a slot when one field holds
 * several answers. `detailText` walks those rows, reads each through `chosen` and joins the words.
 */
import { getChildText } from '@/domain/order/caseText'
import type { Choice } from '@/utils/tableTypes'
import type { ChoiceRow } from './choiceRow'
import * as options from './options'
import type { DiagnosisInfo, DiagnosisKey } from './record'

/** What an answer of the design asks in its turn. */
interface SubQuestion {
  title: string
  rows: ChoiceRow[]
  /** What is chosen in one row is barred in the others. */
  exclusive?: boolean
}

const sagittal = (side: string, field: DiagnosisKey): SubQuestion => ({
  title: `4.矢状关系：${side}`,
  rows: [{ list: options.sagittalSecond, field, multiple: true }],
})
/**
 * One object serves the answers 2, 3 and 4, which lets `detailText` recognise it as the same
 * question.
 */
const left = sagittal('左侧', 'sagittalLeftChild')
const right = sagittal('右侧', 'sagittalRightChild')

const overbite = (way: string, rows: ChoiceRow[]): SubQuestion => ({ title: `6.覆𬌗/ 对刃𬌗：${way}`, rows })

/**
 * Both rows write to one `ChoiceWithTick` field: slot 0 takes the single choice, slot 1 the list
 * of ticks.
 */
const orOtherwise = (list: Choice[], field: DiagnosisKey): ChoiceRow[] => [
  { list, field, at: 0 },
  { list: options.otherWay, field, at: 1, multiple: true },
]

/**
 * Answer 3 spreads three lists over the slots of `ReductionSides`, so their order decides what is
 * stored as first choice, possible and excluded. Answer 4 stores its molars in a field of their
 * own.
 */
const crowding = (jaw: string, sides: DiagnosisKey, molars: DiagnosisKey): Record<number, SubQuestion> => ({
  3: {
    title: `11.拥挤的矫治：${jaw}`,
    rows: [options.crowdedSecond1, options.crowdedSecond3, options.crowdedSecond4].map((list, at) => ({
      list,
      field: sides,
      at,
      multiple: true,
    })),
    exclusive: true,
  },
  4: {
    title: `11.拥挤的矫治：${jaw}`,
    rows: [{ label: '磨牙远移：', list: options.crowdedSecond2, field: molars, multiple: true }],
  },
})

/** By question, then by the answer that asks on. */
export const SUB_QUESTIONS: Partial<Record<DiagnosisKey, Record<number, SubQuestion>>> = {
  orthodonticImplant: {
    2: {
      title: '6.支抗钉辅助治疗',
      rows: [{ list: options.orthodonticImplantSecond, field: 'orthodonticImplantChild', multiple: true }],
    },
  },
  sagittalLeft: { 2: left, 3: left, 4: left },
  sagittalRight: { 2: right, 3: right, 4: right },
  coverTooth: {
    2: overbite('纠正开𬌗', orOtherwise(options.coverToothSecond1, 'coverToothChild1')),
    3: overbite('改善深覆𬌗', orOtherwise(options.coverToothSecond2, 'coverToothChild2')),
    4: overbite('纠正对刃𬌗', [{ list: options.coverToothSecond3, field: 'coverToothChild3' }]),
  },
  fistTooth: { 2: { title: '7.前牙反𬌗', rows: [{ list: options.frontToothSecond, field: 'fistToothChild' }] } },
  lastTooth: {
    2: {
      title: '8.后牙反𬌗/锁𬌗',
      rows: [
        { list: options.backToothSecond, field: 'lastToothChild' },
        { list: options.crossElastics, field: 'lastToothChildCheckBox', multiple: true },
      ],
    },
  },
  center: {
    2: {
      title: '9.中线',
      rows: [
        { label: '上颌：', list: options.centerSecond1, field: 'centerUpChild', jaw: 2 },
        { label: '下颌：', list: options.centerSecond2, field: 'centerDownChild', jaw: 3 },
      ],
    },
  },
  crowdedUp: crowding('上颌', 'crowdedUpChild', 'crowdedUpChild2'),
  crowdedDown: crowding('下颌', 'crowdedDownChild', 'crowdedDownChild2'),
}

/** What is chosen in a row, one or several. */
export function chosen(info: DiagnosisInfo, { field, at }: ChoiceRow): number[] {
  // Compared with undefined because slot 0 is a valid position.
  const answer = at === undefined ? info[field] : (info[field] as unknown[])[at]
  // Gives a list for either shape: null becomes [], 3 becomes [3], and [1, 2] stays [1, 2].
  return [answer ?? []].flat() as number[]
}

/**
 * An unanswered row gives an empty string without its label, so the filter in `detailText` can
 * drop it.
 */
function rowText(info: DiagnosisInfo, row: ChoiceRow): string {
  const answer = getChildText(chosen(info, row), row.list).trim()
  return answer && (row.label ?? '') + answer
}

/** Everything that was answered to the sub-questions of a question, in words. */
export function detailText(info: DiagnosisInfo, question: DiagnosisKey): string {
  // The set removes repeats: `sagittalLeft` lists one question under three answers, and its
  // details would otherwise appear three times.
  const asked = new Set(Object.values(SUB_QUESTIONS[question] ?? {}))
  const rows = [...asked].flatMap((one) => one.rows)
  return rows
    .map((row) => rowText(info, row))
    .filter(Boolean)
    .join(' ')
}
