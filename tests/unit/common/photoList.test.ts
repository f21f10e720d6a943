import { createPinia } from 'pinia'
import { createApp, h, nextTick, ref } from 'vue'
import { expect, it, vi } from 'vitest'
import * as host from '@/host'
import { Page, pageKey } from '@/host/pages'
import Colorimetric from '@/common/photos/Colorimetric.vue'
import { Refused } from '@/utils/submit'

vi.mock('@/host', async (original) => ({
  ...(await original<typeof host>()),
  showActionSheet: async () => 1,
  pickPictures: vi.fn(),
  compressPicture: async (path: string) => path,
  displayAddress: (path: string) => path,
  uploadFile: vi.fn(),
  showToast: vi.fn(),
}))

function show(stored: string[]) {
  const paths = ref(stored)
  const photos = ref<{ getUploadData: () => Promise<string[]> }>()
  const root = document.createElement('div')
  const draw = () =>
    h(Colorimetric, { ref: photos, colorimetric: paths.value, 'onUpdate:colorimetric': (now) => (paths.value = now!) })
  const page = new Page('home', {}, '/home', {}, {})
  createApp({ render: draw }).use(createPinia()).provide(pageKey, page).mount(root)
  return {
    paths,
    save: () => photos.value!.getUploadData(),
    tiles: () => [...root.querySelectorAll<HTMLElement>('.tile > button:first-child')],
    remove: (index: number) => root.querySelectorAll<HTMLElement>('[aria-label="删除"]')[index].click(),
  }
}

/** Answers the uploads one by one. */
function laboratory() {
  const waiting: ((body: object) => void)[] = []
  vi.mocked(host.uploadFile).mockImplementation(
    () => new Promise((resolve) => waiting.push((body) => resolve({ status: 200, body: JSON.stringify(body) }))),
  )
  return async (body: object) => {
    await vi.waitFor(() => expect(waiting).toHaveLength(1))
    waiting.pop()!(body)
  }
}

it('saves the photos once all have arrived; those on their way count, and a refusal is told', async () => {
  const answer = laboratory()
  vi.mocked(host.pickPictures).mockResolvedValue(['local/1', 'local/2'])
  const { paths, save, tiles } = show(['1', '2', '3', '4', '5', '6', '7'])
  tiles().at(-1)!.click()
  await vi.waitFor(() => expect(tiles()).toHaveLength(10))
  expect(vi.mocked(host.pickPictures).mock.lastCall?.[0]).toMatchObject({ count: 2, sources: ['album'] })

  const first = expect(save()).rejects.toThrow(Refused)
  await answer({ code: 200, data: { path: 'a' } })
  await answer({ code: 500, message: '图片过大' })
  await first
  expect(vi.mocked(host.showToast).mock.calls).toEqual([['图片过大'], ['有照片未上传成功，请重新上传或删除']])
  expect(paths.value.slice(-2)).toEqual(['a', 'local/2'])

  tiles().at(-1)!.click()
  const second = save()
  await answer({ code: 200, data: { path: 'b' } })
  expect(await second).toEqual(['1', '2', '3', '4', '5', '6', '7', 'a', 'b'])
})

it('keeps the order when one is taken away, and makes room for another', async () => {
  const { save, tiles, remove } = show(['1', '2', '3', '4', '5', '6', '7', '8', '9'])
  expect(tiles()).toHaveLength(10)
  remove(1)
  await nextTick()
  expect(await save()).toEqual(['1', '3', '4', '5', '6', '7', '8', '9'])
  expect(tiles()).toHaveLength(10)
})
