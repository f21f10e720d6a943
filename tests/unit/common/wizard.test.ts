import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import * as host from '@/host'
import { goBackConfirmFun } from '@/common/wizard/leaveWizard'
import { type SaveOutcome, useWizard } from '@/common/wizard/useWizard'

const page = { ...host, isShown: () => true }

vi.mock('@/host', async (original) => ({
  ...(await original<typeof host>()),
  usePage: () => ({ scrollTo: vi.fn(), redirectTo: host.redirectTo }),
  showToast: vi.fn(),
  showModal: vi.fn(),
  redirectTo: vi.fn(),
  getCurrentPages: vi.fn(() => [{}]),
  openPage: vi.fn(),
  switchTab: vi.fn(),
  navigateBack: vi.fn(),
}))

let outcome: SaveOutcome
const step = { loaded: true, reload: vi.fn(async () => void (step.loaded = true)) }
const save = vi.fn(async () => outcome)
const submit = vi.fn(async () => {})
const leave = vi.fn()

/** Three steps: the first two can be saved, the last one submits. */
function wizard(at = 1) {
  const page = useWizard({
    steps: ['甲', '乙', '丙'],
    step: () => step,
    saves: { 0: save, 1: save },
    submit,
    leave,
    nothingToSave: () => page.stepNum.value === 2,
  })
  page.stepSaveChange(at)
  return page
}

const toasts = () => vi.mocked(host.showToast).mock.calls.map(([text]) => text)

beforeEach(() => {
  setActivePinia(createPinia())
  vi.clearAllMocks()
  step.loaded = true
  outcome = 'saved'
})

it.each([
  ['nextStep', 'saved', true, 2, []],
  ['nextStep', 'refused', true, 1, []],
  ['previousStep', 'saved', false, 0, ['已为您自动暂存']],
  ['previousStep', 'skipped', false, 0, []],
  ['temporaryStorage', 'saved', false, 1, ['暂存成功']],
] as const)('%s with a save that is %s', async (action, result, check, shown, told) => {
  outcome = result
  const page = wizard()
  await page.actionChange(action)
  expect(save).toHaveBeenCalledWith(
    check,
    expect.toSatisfy(() => true),
  )
  expect(page.stepNum.value).toBe(shown)
  expect(toasts()).toEqual(told)
  expect(host.redirectTo).toHaveBeenCalledTimes(action === 'temporaryStorage' ? 1 : 0)
})

it('saves and submits once, however often the button is tapped, and again after a failure', async () => {
  const page = wizard()
  await Promise.all([page.actionChange('nextStep'), page.actionChange('nextStep'), page.stepChange(0)])
  expect(save).toHaveBeenCalledTimes(1)
  submit.mockRejectedValueOnce(new Error('lost'))
  const first = page.actionChange('submitOrderInfo')
  await page.actionChange('submitOrderInfo')
  await expect(first).rejects.toThrow('lost')
  await page.actionChange('submitOrderInfo')
  expect(submit).toHaveBeenCalledTimes(2)
})

it('never saves a form over stored data that has not been loaded', async () => {
  const page = wizard()
  step.loaded = false
  await page.stepChange(0)
  expect([page.stepNum.value, save.mock.calls.length]).toEqual([0, 0])
  await page.actionChange('nextStep')
  expect(step.reload).toHaveBeenCalledBefore(save)
  expect(page.stepNum.value).toBe(1)
})

it.each([
  [true, 1],
  [false, 0],
])('asks before it leaves unsaved work behind: %s', async (answer, saves) => {
  vi.mocked(host.showModal).mockResolvedValue(answer)
  await wizard().goBack()
  expect(save).toHaveBeenCalledTimes(saves)
  expect(leave).toHaveBeenCalledOnce()
  await wizard(2).goBack()
  expect(host.showModal).toHaveBeenCalledOnce()
})

it.each([
  [1, false, '', [['/pages/home/home'], undefined, undefined]],
  [1, false, 'stagingbox', [['/components/stagingbox/stagingbox'], undefined, undefined]],
  [1, true, 'stagingbox', [undefined, ['/pages/create/create'], undefined]],
  [2, false, 'stagingbox', [undefined, undefined, []]],
])('leaves, as page %i and to the create tab: %s, with the origin "%s"', (pages, toCreateTab, origin, opened) => {
  vi.mocked(host.getCurrentPages).mockReturnValue(Array(pages).fill({}))
  host.setStorage('tabbar', origin)
  host.setStorage('orderId', '7')
  goBackConfirmFun(page, toCreateTab)
  expect([host.openPage, host.switchTab, host.navigateBack].map((one) => vi.mocked(one).mock.calls[0])).toEqual(opened)
  expect(host.getStorage('orderId')).toBeUndefined()
})
