import { expect, it } from 'vitest'
import { createApp } from 'vue'
import type { Placement } from '@/api/production'
import StageFeedbackView from '@/common/diagnosis/StageFeedbackView.vue'
import { type StoredFeedback, newFeedback, readFeedback, storeFeedback } from '@/domain/diagnosis/stageFeedback'
import type { SeriesRights } from '@/domain/records/brand'
import { type ToothRecord, newToothChart } from '@/domain/teeth/toothChart'
import { readMillimetres } from '@/domain/teeth/toothGaps'
import { firstMissing, missingItems } from '@/routes/create/invisiblePages/stageRestart/missingAnswers'
import { missingImages } from '@/routes/create/invisiblePages/stageRestart/missingImages'
import {
  type Restart,
  askedQuestions,
  beginFeedback,
  resumeFeedback,
} from '@/routes/create/invisiblePages/stageRestart/restart'

type Marks = Partial<Omit<ToothRecord, 'clearance'>> & { clearance?: unknown }

/** A stored chart on which some teeth are marked. */
function chart(marks: Record<string, Marks>) {
  const dental = newToothChart()
  for (const tooth of dental.flat()) Object.assign(tooth, marks[tooth.fdi])
  return dental as StoredFeedback['dental']
}

const restart = (known: Partial<Restart> = {}): Restart => ({
  order: {},
  rights: {},
  isCycle: false,
  placement: {},
  ...known,
})

it.each([
  ['slice', '0.7', 0.5],
  ['slice', '0.24', 0.2],
  ['slice', '', 0],
  ['space', '1.5', 1],
  ['space', '0.3', '0.3'],
  ['space', '', undefined],
  ['space', '-1', undefined],
] as const)('%s of %s mm', (kind, text, value) => expect(readMillimetres(kind, text)).toBe(value))

it('keeps what lies between two teeth at the former, also over missing ones', () => {
  const dental = chart({
    18: { exelcymosisInfo: true, clearance: 0.4 },
    17: { clearance: '0.3', sliceNum: 7 },
    // A diagnosis keeps the gap before a tooth free.
    35: { clearance: true },
    46: { exelcymosisInfo: true, clearance: true },
  })
  const { spaces, slices } = readFeedback({ dental })
  const known = (all: object) => Object.fromEntries(Object.entries(all).filter(([, value]) => value !== undefined))
  expect(known(spaces)).toEqual({ 17: '0.3', 34: 0, 47: 0 })
  expect(known(slices)).toEqual({ 17: 5 })
  const teeth = storeFeedback({ ...readFeedback({ dental }), spaces: { 47: '0.8' } }).dental!.flat()
  expect(teeth.filter(({ clearance }) => clearance !== undefined)).toMatchObject([{ fdi: '47', clearance: '0.8' }])
})

const marked = {
  18: { exelcymosisInfo: true },
  36: { noMoveTooth: true },
  46: { noDesignTooth: true },
}

it.each<[string, Restart['former'], [string, string]]>([
  ['a diagnosis', { noMoveTooth: 2, noDesignTooth: 2, dental: chart(marked) }, ['36', '46']],
  ['a diagnosis that took its marks back', { noMoveTooth: 1, noDesignTooth: 2, dental: chart(marked) }, ['无', '46']],
  ['a feedback', { attach: 2, noMoveTooth: '36', noDesignTooth: '45、44', dental: chart(marked) }, ['36', '45、44']],
])('after %s no tooth is marked to keep its attachment', (_name, former, leftAlone) => {
  const { dental, noMoveTooth, noDesignTooth } = beginFeedback(restart({ former }))
  expect([noMoveTooth, noDesignTooth]).toEqual(leftAlone)
  expect(dental.flat().filter((tooth) => tooth.noDesignTooth)).toEqual([])
  expect(dental[2][0].exelcymosisInfo).toBe(true)
})

it('tells the aligners of each jaw as they were made, in a saved feedback too', () => {
  const programSteps = { upTotalSteps: 40, downTotalSteps: -1 }
  const placement: Partial<Placement> = { alreadyStep: 20, programSteps }
  expect(beginFeedback(restart({ placement }))).toMatchObject({ historyUpStep: 20, upTotalStep: 40, dowTotalStep: -1 })
  const shipped = { ...placement, upperAlreadySteps: { maxStep: 25 } }
  const saved = { upStep: 18, historyUpStep: 20, upTotalStep: 30 }
  expect(resumeFeedback(restart({ placement: shipped }), saved)).toMatchObject({
    ...{ upStep: 18, historyUpStep: 25, upTotalStep: 40 },
  })
  expect(beginFeedback(restart({ placement: { programSteps, upperAlreadySteps: {} } }))).toMatchObject({ upStep: 0 })
})

const buckle = (isUpGrade: number, disabled = false): SeriesRights => ({ tayuBuckle: { isUpGrade, disabled } })

it.each<[string, Partial<Restart>, number | undefined, number | null]>([
  ['not asked', {}, 1, null],
  ['preset', { former: { tayuBuckle: 0 }, rights: buckle(1) }, undefined, 1],
  ['chosen', { former: { tayuBuckle: 0 }, rights: buckle(1) }, 0, 0],
  ['settled by the series', { former: { tayuBuckle: 0 }, rights: buckle(1, true) }, 0, 1],
  ['without a preset', { former: { tayuBuckle: 0 }, rights: buckle(-1, true) }, 0, 0],
  ['settled by the order', { order: { tayuBuckle: true } }, 0, 1],
  ['of a full-cycle case', { isCycle: true }, undefined, 1],
])('traction upgrade: %s', (_name, known, tayuBuckle, settled) => {
  expect(resumeFeedback(restart(known), { tayuBuckle }).tayuBuckle).toBe(settled)
})

const complete: StoredFeedback = {
  wearing: 1,
  upStep: 18,
  downStep: 18,
  attach: 1,
  clearance: 1,
  except: 1,
  thisDesign: 1,
  deglaze: 1,
  mebrane: 0,
}
const ended = { endFirstStageId: 5 }
const guide = (isGuideEnabled: boolean): Partial<Restart> => ({
  rights: { guideMandible: { isGuideEnabled, restartGMFInfo: true } },
})

it.each<[string, StoredFeedback, string | undefined, string[], Partial<Restart>?]>([
  ['all is there', {}, undefined, []],
  ['no step worn', { upStep: undefined }, '请填写上颌已佩戴步数', ['佩戴步骤']],
  ['no aligners for a jaw', { downStep: undefined, dowTotalStep: -1 }, undefined, []],
  ['nothing is worn after the end', { wearing: null, upStep: undefined, downStep: undefined }, undefined, [], ended],
  ['no attachment marked', { attach: 2 }, '请选择需要保留的附件牙齿', ['附件调整']],
  ['a gap only carried over', { clearance: 2, dental: chart({ 35: { clearance: true } }) }, '请填写牙列间隙', []],
  ['a gap typed', { clearance: 2, dental: chart({ 34: { clearance: '0.3' } }) }, undefined, []],
  ['no enamel recorded', { deglaze: 2 }, undefined, ['去釉量记录']],
  ['a membrane not asked for yet', {}, undefined, [], { placement: { isOpenMebrane: true } }],
  ['a rebuild without an answer', {}, '请选择是否颌位重建结束，进入二期咬合调整', [expect.any(String)], guide(true)],
  ['a rebuild that is not asked for', {}, undefined, [], guide(false)],
])('%s', (_name, answers, toast, items, known) => {
  const info = readFeedback({ ...complete, ...answers })
  const asked = askedQuestions(restart(known))
  expect(firstMissing(info, asked)?.toast).toBe(toast)
  expect(missingItems(info, asked)).toEqual(items)
})

const models = ['数字模型', '邮寄模型']

it.each([
  ['the steps worn now', 0, 1, []],
  ['aligners that do not fit', 0, 2, models],
  ['a new model', 1, 2, ['数字模型']],
])('a restart from %s asks for models', (_name, modelRework, wearing, items) => {
  const missing = missingImages({ modelRework, postModel: false }, { wearing }, {}).map(({ text }) => text)
  expect(missing).toEqual(['口内外照片', 'X光片', ...items])
})

it.each<[string, object, StoredFeedback, string[]]>([
  [
    'during a treatment',
    {},
    { tayuBuckle: 1 },
    ['2.5 其他临床情况', '6. 升级牵引系统【棠岳扣】', '7. 后续矫治要求补充说明'],
  ],
  ['in a full-cycle case', { isCycle: true }, { tayuBuckle: 1 }, ['5. 技师根据需要设计', '6. 后续矫治要求补充说明']],
  [
    'after an end',
    { endFirstStageId: 5 },
    { mebrane: 2, hasGMF: 0 },
    ['1. 临床检查', '1.1 附件调整', '5. 矫治器膜片材料选择', '7. 后续矫治要求补充说明'],
  ],
])('numbers what is shown: %s', (_name, props, answers, titles) => {
  const root = document.createElement('div')
  const data = { ...storeFeedback(newFeedback()), ...answers }
  createApp(StageFeedbackView, { ...props, data }).mount(root)
  const shown = [...root.querySelectorAll('dt')].map(({ textContent }) => textContent)
  expect(shown).toEqual(expect.arrayContaining(titles))
  expect(shown.at(-1)).toBe(titles.at(-1))
})
