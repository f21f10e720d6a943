import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { expect, it, vi } from 'vitest'
import * as host from '@/host'
import HoldToRecord from '@/common/photos/HoldToRecord.vue'
import type { StoredFile } from '@/domain/records/image'
import { Refused } from '@/utils/submit'

let hidePage: () => void
const player = { source: '', paused: true, play: vi.fn(), pause: vi.fn(), stop: vi.fn() }
vi.mock('@/host', async (original) => ({
  ...(await original<typeof host>()),
  createAudioPlayer: () => player,
  onHide: (hook: () => void) => (hidePage = hook),
  uploadFile: vi.fn(),
}))

interface Note {
  getUploadData: () => Promise<StoredFile[]>
}

function show(props: Record<string, unknown>) {
  const root = document.createElement('div')
  const note = createApp(HoldToRecord, props).use(createPinia()).mount(root) as unknown as Note
  return { root, note }
}

it.each([
  [75, "01'15''"],
  [9, "09''"],
])('plays a saved note of %i seconds, and stops when its page is hidden', (seconds, length) => {
  const url = `tayuline/audio/5/AB/1798761600000_${seconds}.mp3`
  const { root } = show({ disabled: true, voiceData: { photoName: 'requirementVoice', url, version: 'v1' } })
  const buttons = root.querySelectorAll('button')
  expect(buttons).toHaveLength(1)
  expect(buttons[0].textContent?.trim()).toBe(length)
  buttons[0].click()
  expect(player.source).toMatch(new RegExp(`/${url}\\?version=v1$`))
  expect(player.play).toHaveBeenCalled()
  player.stop.mockClear()
  hidePage()
  expect(player.stop).toHaveBeenCalled()
})

it('has no entry for the case until the note is stored', async () => {
  const path = host.keepFile(new Blob(['sound']), 'record.mp3')
  const { note } = show({ orderId: '5', voiceData: { path, seconds: 12 } })
  const answers = [
    () => Promise.reject(new host.NetworkFailure('no answer')),
    async () => ({ status: 200, body: '{"code":500}' }),
  ]
  for (const answer of answers) {
    vi.mocked(host.uploadFile).mockImplementationOnce(answer)
    await expect(note.getUploadData()).rejects.toThrow(Refused)
  }
  vi.mocked(host.uploadFile).mockResolvedValueOnce({ status: 200, body: '{"code":200,"data":{"versionId":["v1"]}}' })
  const [stored] = await note.getUploadData()
  const { url } = stored
  expect(stored).toEqual({
    photoName: 'requirementVoice',
    url: expect.stringMatching(/^tayuline\/audio\/5\/\w{16}\/\d{13}_12\.mp3$/),
    version: 'v1',
  })
  expect(vi.mocked(host.uploadFile).mock.lastCall?.[0].url).toMatch(
    new RegExp(`/stealth-order/uploadFile\\?objectKey=${url}$`),
  )
})
