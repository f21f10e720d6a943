import { beforeEach, expect, it, vi } from 'vitest'
import { type Component, createApp } from 'vue'
import * as host from '@/host'
import ToothClearance from '@/common/teeth/ToothClearance.vue'
import ToothSelect from '@/common/teeth/ToothSelect.vue'
import { newToothChart } from '@/domain/teeth/toothChart'

vi.mock('@/host', async (original) => ({ ...(await original<typeof host>()), showToast: vi.fn() }))
beforeEach(() => vi.clearAllMocks())

/** Taps a tooth, or the gap before it; 14 is to be extracted. */
function tap(selector: Component, fdi: string, props: object) {
  const heard = vi.fn()
  const dental = newToothChart()
  dental[2][4].exelcymosisInfo = true
  const root = document.createElement('div')
  createApp(selector, { dental, onToothchange: heard, onToothclearancechange: heard, ...props }).mount(root)
  const target = [...root.querySelectorAll<HTMLElement>('.tooth, [role=checkbox]')].find((one) =>
    (one.getAttribute('aria-label') ?? one.textContent!).trim().startsWith(fdi),
  )
  target?.click()
  return heard.mock.calls[0]?.slice(1)
}

const toast = '请先选中计划矫治牙颌'

it.each([
  ['18', { toothType: 'exelcymosisInfo', willTarget: 2 }, [2, 0, 'exelcymosisInfo'], 0],
  ['55', { toothType: 'noMoveTooth', willTarget: 1 }, [0, 0, 'noMoveTooth'], 0],
  ['48', { toothType: 'exelcymosisInfo', willTarget: 2 }, undefined, 0],
  ['18', { toothType: 'exelcymosisInfo', willTarget: 3 }, undefined, 0],
  ['18', { toothType: 'exelcymosisInfo', willTarget: null }, undefined, 1],
  ['48', { toothType: 'noDesignTooth' }, [4, 0, 'noDesignTooth'], 0],
  ['14', { toothType: 'noDesignTooth' }, undefined, 0],
  ['14', { toothType: 'exelcymosisInfo' }, [2, 4, 'exelcymosisInfo'], 0],
  ['18', { toothType: 'exelcymosisInfo', willTarget: null, disable: true }, undefined, 0],
])('a tap on %s with %o', (fdi, props, heard, toasts) => {
  expect(tap(ToothSelect, fdi, props)).toEqual(heard)
  expect(vi.mocked(host.showToast).mock.calls).toEqual(Array(toasts).fill([toast]))
})

it.each([
  ['12', [6, 'top']],
  ['31', [8, 'bottom']],
  ['13', undefined],
  ['18', undefined],
])('a tap on the gap before %s', (fdi, heard) => {
  expect(tap(ToothClearance, fdi, {})).toEqual(heard)
})
