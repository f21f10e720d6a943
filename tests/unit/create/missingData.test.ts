import { expect, it } from 'vitest'
import type { DiagnosisInfo } from '@/domain/diagnosis/record'
import { missingTexts } from '@/domain/photos/requiredPhotos'
import type { SeriesRights } from '@/domain/records/brand'
import type { ImageRecord } from '@/domain/records/image'
import { type SavedCase, missingData } from '@/routes/create/invisiblePages/component/missingData'

const files = (...names: string[]) => names.map((photoName) => ({ photoName, url: `model/${photoName}.stl` }))
const photos = files(...Object.keys(missingTexts))
const scanned = { postModel: false, scanOrderInfo: '{"scanType":6}' }
const mailed = {
  ...{ postModel: true, accessory: '{"咬合记录":1}', expressType: 1, addressId: 1 },
  ...{ expressStartTime: '2999-01-01 09:00:00', expressEndTime: '2999-01-01 10:00:00' },
}
const rebuildToo = { ...mailed, guideMandible: true, accessory: '{"咬合记录":1,"颌位重建后咬合记录":1}' }

const order = { doctorName: '测试医生', patientId: '1', patientBirthday: '1997-01-01', brandId: 2 }
const diagnosis: Partial<DiagnosisInfo> = {
  ...{ hasGMF: 0, mainDesc: [1], target: [1], willTarget: 1, except: 1, extractTooth: 1, design: 2 },
  ...{ crowdRemovalMethod: [1], repairSpaceForSmall: 1, repairSpaceForMissing: 2, prioritizeBeautyOrFunc: 2 },
}
const always: SeriesRights = { guideMandible: { isGuideEnabled: true } }
const asked: SeriesRights = { guideMandible: { isGuideEnabled: true, firstGMFInfo: true } }

function missing(saved: Partial<SavedCase>, rights: SeriesRights = {}, isEndFirst = false): string[] {
  const groups = missingData(
    { order, series: '', images: {}, diagnosis, ...saved },
    { isCycle: false, rights, isEndFirst },
  )
  return groups.flatMap(({ items }) => items.map(({ text }) => text))
}

const REBUILT = '颌位重建后咬合记录'

it.each<[string, ImageRecord, string[], SeriesRights?]>([
  ['scanned models', scanned, []],
  ['both jaws', { imageInfoList: files('fileMaxilla', 'fileMandible') }, []],
  ['one jaw', { imageInfoList: files('fileMaxilla') }, ['数字模型']],
  ['only the rebuilt jaws', { imageInfoList: files('fileMaxilla_GMF', 'fileMandible_GMF') }, ['数字模型']],
  ['an archive', { imageInfoList: files('modelZip') }, []],
  ['mailed models', mailed, []],
  ['mailed models without an address', { ...mailed, addressId: undefined }, ['邮寄模型']],
  ['a pick-up that has passed', { ...mailed, expressEndTime: '2020-01-01 10:00:00' }, ['邮寄模型']],
  ['a pick-up that took place', { ...mailed, expressEndTime: '2020-01-01 10:00:00', expressStatus: '1' }, []],
  [
    'mailed models and half a scan, by an older app',
    { ...mailed, accessory: '', imageInfoList: files('fileMaxilla') },
    ['数字模型'],
  ],
  ['no rebuilt models', scanned, [REBUILT], always],
  ['rebuilt models that nobody needs', scanned, [], asked],
  ['rebuilt models by mail', rebuildToo, [], always],
  [
    'rebuilt models by mail, without an address',
    { ...rebuildToo, addressId: undefined },
    ['邮寄模型', REBUILT],
    always,
  ],
])('%s', (_name, models, items, rights) => {
  const images = { ...models, imageInfoList: [...photos, ...(models.imageInfoList ?? [])] }
  expect(missing({ images }, rights)).toEqual(items)
})

it('lists all that was never saved, and no rebuilt models for the end of a treatment', () => {
  const nothing = ['口内外照片', 'X光片', '数字模型', '邮寄模型']
  expect(missing({}, always)).toEqual([...nothing, REBUILT, REBUILT])
  expect(missing({}, always, true)).toEqual(nothing)
  expect(missing({ order: {}, images: { ...scanned, imageInfoList: photos } })).toEqual([
    '诊断医生',
    '患者',
    '年龄',
    '系列',
  ])
  expect(missing({ images: { ...scanned, imageInfoList: photos.slice(0, 9) } })).toEqual(['X光片'])
})
