import { createPinia, setActivePinia } from 'pinia'
import { type App, KeepAlive, createApp, defineComponent, h, nextTick, ref } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { imageDetail, queryOrderTemp } from '@/api/caseCreation'
import { type CaseImages, useImageRecord } from '@/common/photos/useImageRecord'
import { showToast } from '@/host'
import type { ImageRecord } from '@/domain/records/image'
import { useDesignStore } from '@/store/design'
import { Refused } from '@/utils/submit'

vi.mock('@/host', async (original) => ({
  ...(await original<object>()),
  showToast: vi.fn(),
  onShow: vi.fn(),
  usePage: () => ({ isShown: () => true }),
}))
vi.mock('@/api/caseCreation', () => ({ imageDetail: vi.fn(), queryOrderTemp: vi.fn() }))

const photo = (photoName: string) => ({ photoName, url: `image/${photoName}.png`, version: '1' })
const model = (photoName: string) => ({ photoName, url: `model/${photoName}.stl`, version: '1' })
const SCAN_ROD = '●扫描杆品牌：安特●'
const names = (record: ImageRecord) => record.imageInfoList!.map(({ photoName }) => photoName)

const pointAt = vi.fn()
/** Gives back what it was filled with, and one more. */
const Photos = defineComponent(
  ({ images }: { images: CaseImages }) => {
    let filled: ImageRecord = {}
    const photos = () => {
      const own = (filled.imageInfoList ?? []).filter(({ url }) => url.startsWith('image'))
      return { imageList: [...own.map(({ photoName }) => photo(photoName)), photo('added')], imagePathId: 'path' }
    }
    const setImageInfo = (record: ImageRecord) => void (filled = record)
    const uploads = { pending: ref([]), take: () => {} }
    images.holdPhotos({ pointAt, setImageInfo, getUploadData: async () => photos(), storedPhotos: photos, uploads })
    return () => h('i')
  },
  { props: ['images'] },
)
const Models = defineComponent(
  ({ images }: { images: CaseImages }) => {
    const models = () => ({ postModel: false, modelLists: [model('fileMandible')], produceRemark: SCAN_ROD })
    images.holdModels({ setModelInfo: () => {}, getUploadData: models, givenModels: models })
    return () => h('i')
  },
  { props: ['images'] },
)

let app: App
const key = { orderId: '7', stageId: null }
const openCase = { ...key, readImages: async () => (await imageDetail(key)).data }
const hasModels = ref(true)
const hasPhotos = ref(true)

function step(required?: Record<string, string>, reload = async () => {}) {
  let images!: ReturnType<typeof useImageRecord>
  app = createApp(
    defineComponent(() => {
      images = useImageRecord(openCase, { required })
      images.follow(reload)
      return () => [h(KeepAlive, hasPhotos.value && h(Photos, { images })), hasModels.value && h(Models, { images })]
    }),
  )
  app.mount(document.createElement('div'))
  return images
}

beforeEach(() => {
  setActivePinia(createPinia())
  vi.clearAllMocks()
  hasModels.value = hasPhotos.value = true
  const stored = { produceRemark: '邻接稍紧', imageInfoList: [photo('faceSmile'), model('fileMaxilla')] }
  vi.mocked(imageDetail).mockResolvedValue({ data: stored } as never)
})
afterEach(() => app.unmount())

it.each([
  ['both blocks', true, true, ['faceSmile', 'added', 'fileMandible'], '邻接稍紧●扫描杆品牌：安特●'],
  ['photos alone', true, false, ['faceSmile', 'added', 'fileMaxilla'], '邻接稍紧'],
  ['models alone', false, true, ['faceSmile', 'fileMandible'], '邻接稍紧●扫描杆品牌：安特●'],
])('a step with %s keeps the rest of the record', async (_, photos, models, files, produceRemark) => {
  hasPhotos.value = photos
  hasModels.value = models
  const images = step()
  await images.load()
  const record = await images.read(false)
  expect(names(record)).toEqual(files)
  expect(record).toMatchObject({ orderId: '7', produceRemark })
})

it('leaves a block out that is put aside, and finds it again as it was', async () => {
  const images = step()
  await images.load()
  hasPhotos.value = false
  await nextTick()
  expect(names(await images.read(false))).toEqual(['faceSmile', 'fileMandible'])
  hasPhotos.value = true
  await nextTick()
  expect(names(await images.read(false))).toEqual(['faceSmile', 'added', 'fileMandible'])
})

it('takes what the upload page brought, once, and before what was typed or stored', async () => {
  const design = useDesignStore()
  const images = step()
  await images.load({ photos: { imageList: [photo('typed')], imagePathId: '' } })
  expect(names(await images.read(false))).toEqual(['typed', 'added', 'fileMandible'])

  design.tempCode = 'c1'
  vi.mocked(queryOrderTemp).mockResolvedValue({ data: { imageInfoList: [photo('brought')] } } as never)
  await images.load()
  expect(names(await images.read(false))).toEqual(['brought', 'added', 'fileMandible'])
  await images.load()
  expect(queryOrderTemp).toHaveBeenCalledOnce()
  expect(imageDetail).toHaveBeenCalledOnce()
})

it('lays what was typed over the record as other steps have left it since', async () => {
  hasPhotos.value = false
  const before = step()
  await before.load()
  const typed = before.typed()
  app.unmount()
  const stored = { produceRequirement: '{}', produceRemark: '改', imageInfoList: [photo('other')] }
  vi.mocked(imageDetail).mockResolvedValue({ data: stored } as never)
  const record = await step().load(typed)
  expect(record).toMatchObject({ produceRequirement: '{}', produceRemark: `改${SCAN_ROD}`, postModel: false })
  expect(names(record!)).toEqual(['other', 'fileMandible'])
})

it('leaves what the upload page brought to the next visit when the step is gone', async () => {
  const design = useDesignStore()
  design.tempCode = 'c1'
  vi.mocked(queryOrderTemp).mockResolvedValue({ data: {} } as never)
  const images = step()
  const loading = images.load()
  app.unmount()
  await loading
  expect(design.tempCode).toBe('c1')
})

it('refuses without a required photo, and points at its place', async () => {
  const images = step({ faceSmile: '请上传正面微笑照图片', maxilla: '请上传上颌颌面图片' })
  await images.load()
  await expect(images.read(true)).rejects.toThrow(Refused)
  expect(showToast).toHaveBeenCalledExactlyOnceWith('请上传上颌颌面图片')
  expect(pointAt).toHaveBeenCalledWith('maxilla')
  expect(await images.read(false)).toBeTruthy()
})

it('is loaded again as soon as the upload page has brought something', async () => {
  const reload = vi.fn(async () => {})
  const design = useDesignStore()
  step(undefined, reload)
  design.tempCode = 'c1'
  await nextTick()
  design.tempCode = undefined
  await nextTick()
  expect(reload).toHaveBeenCalledOnce()
})
