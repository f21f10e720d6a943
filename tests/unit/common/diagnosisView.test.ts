import { expect, it } from 'vitest'
import { createApp } from 'vue'
import DiagnosticView from '@/common/diagnosis/DiagnosticView.vue'
import { type DiagnosisInfo, newDiagnosis } from '@/domain/diagnosis/record'

function view(data: Partial<DiagnosisInfo>, isCycle = false) {
  const root = document.createElement('div')
  createApp(DiagnosticView, { data, isCycle }).mount(root)
  return root
}

const titles = (root: HTMLElement) => [...root.querySelectorAll('dt, h3')].map(({ textContent }) => textContent)

const stored: Partial<DiagnosisInfo> = { ...newDiagnosis(), mainDesc: [8, 1], mebrane: 2, tayuBuckle: 0, design: 2 }
const preferences = {
  crowdRemovalMethod: [1],
  repairSpaceForSmall: 1,
  repairSpaceForMissing: 2,
  prioritizeBeautyOrFunc: 2,
}

it('keeps the numbers of the form, whatever was left out', () => {
  expect(titles(view(stored))).toEqual([
    '1.主诉',
    '2.主要矫治目标',
    '3.计划矫治牙颌',
    '5.是否接受拔牙矫正',
    '7.矫治器膜片材料选择',
    '8.升级牵引系统【棠岳扣】',
    '9.补充说明',
    '10.方案设计',
  ])
  expect(titles(view({ ...stored, ...preferences, hasGMF: 0, except: 1 }, true))).toEqual([
    '1.是否进行颌位重建',
    '2.主诉',
    '3.主要矫治目标',
    '4.不良习惯',
    '5.颞下颌关节是否存在异常',
    '6.是否接受拔牙矫正',
    '8.矫治器膜片材料选择',
    '9.补充说明',
    '10.方案设计',
    '厂家3D方案设计后再确定',
    expect.stringMatching(/^1/),
    expect.stringMatching(/^2/),
    expect.stringMatching(/^3/),
    expect.stringMatching(/^4/),
  ])
  expect(view({}).textContent).toBe('')
})

it.each([
  [[], '', 0],
  [[0], '无不良习惯', 0],
  [[3, 7], '存在不良习惯', 2],
])('bad habits %o: %s', (badHabit, answer, pictures) => {
  const root = view({ ...stored, badHabit }, true)
  const question = [...root.querySelectorAll('dt')].find(({ textContent }) => textContent === '3.不良习惯')!
  expect(question.nextElementSibling!.textContent).toBe(answer)
  expect(root.querySelectorAll('figure')).toHaveLength(pictures)
})

it('shows only the treated jaw, and a gap only where one was asked for', () => {
  const plan = { ...stored, design: 1, willTarget: 2, clearanceUp: 1, crowdedUp: [1], crowdedDown: [2] }
  const text = view(plan).textContent!
  expect(text).toContain('扩弓')
  expect([text.includes('唇展'), text.includes('下颌：'), text.includes('预留间隙')]).toEqual([false, false, false])
  expect(view({ ...plan, clearanceUp: null, clearanceCheck: [1] }).textContent).toContain('预留间隙')
})
