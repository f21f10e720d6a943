import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { PermissionAnswer } from '@/host'
import { actionSheet, modals } from '@/host/feedback'
import { getSystemAuth, handleImageChooseType } from '@/utils/phone/permissions'

const CAMERA = 'android.permission.CAMERA'
const notice = () => document.querySelector<HTMLElement>('.permission-notice')
const noticeShown = () => Boolean(notice()) && notice()!.style.display !== 'none'

/** An Android phone that grants what is listed and answers requests so. */
function android(granted: string[], answer?: Partial<PermissionAnswer>) {
  const shell = {
    systemInfo: () => ({ osName: 'android' }),
    hasPermissions: async (names: string[]) => names.every((name) => granted.includes(name)),
    requestPermissions: vi.fn(async () => {
      expect(notice()?.textContent).toContain('权限授权\n为了拍照')
      if (!answer) throw new Error('no answer')
      return { granted: [], denied: [], blocked: [], ...answer }
    }),
    openSystemSettings: vi.fn(),
  }
  window.phoneShell = shell
  return shell
}

beforeEach(() => {
  modals.length = 0
})

afterEach(() => {
  delete window.phoneShell
})

const ask = () => getSystemAuth([], [CAMERA], '为了拍照')

it('asks nobody for what is granted already', async () => {
  const shell = android([CAMERA])
  expect(await ask()).toBe(true)
  expect(shell.requestPermissions).not.toHaveBeenCalled()
})

it.each([
  [{ granted: [CAMERA] }, true],
  [{ denied: [CAMERA] }, false],
  [undefined, false],
])('says why while the system asks: %o gives %s', async (answer, allowed) => {
  android([], answer)
  expect(await ask()).toBe(allowed)
  await vi.waitFor(() => expect(noticeShown()).toBe(false))
})

it('leads to the settings when the system asks no more', async () => {
  const shell = android([], { blocked: [CAMERA] })
  for (const confirmed of [false, true]) {
    const answer = ask()
    await vi.waitFor(() => expect(modals).toHaveLength(1))
    expect(modals[0]).toMatchObject({
      title: '提示',
      content: '请前往设置中打开相机/相册权限',
      confirmText: '立即设置',
    })
    modals[0].answer(confirmed)
    expect(await answer).toBe(false)
    expect(shell.openSystemSettings).toHaveBeenCalledTimes(confirmed ? 1 : 0)
  }
})

it('answers the microphone state away from Android, and offers the settings when it is denied', async () => {
  const openSystemSettings = vi.fn()
  const state = async (microphone: 0 | 1 | 2) => {
    window.phoneShell = {
      systemInfo: () => ({ osName: 'ios' }),
      microphoneState: async () => microphone,
      openSystemSettings,
    }
    return getSystemAuth(['microphoneAuthorized'], [], '', '', 'mic')
  }
  expect([await state(1), await state(2), modals.length]).toEqual([1, 2, 0])
  expect(await state(0)).toBe(0)
  expect(modals[0].title).toBe('无法访问麦克风')
  modals[0].answer(true)
  await vi.waitFor(() => expect(openSystemSettings).toHaveBeenCalledOnce())
})

it.each([
  [0, [CAMERA], 'camera'],
  [1, [CAMERA], ''],
  [undefined, [CAMERA], ''],
])('choice %s of a picture source, with %o granted, gives "%s"', async (choice, granted, source) => {
  android(granted, { denied: ['android.permission.READ_EXTERNAL_STORAGE'] })
  const answer = handleImageChooseType('为了拍照')
  expect(actionSheet.value?.entries).toEqual(['拍照', '相册'])
  actionSheet.value?.answer(choice)
  expect(await answer).toBe(source)
})
