import { expect, it, vi } from 'vitest'
import { type CaseRecords, recordRules } from '@/domain/records/mergeRecords'

/** What is sent, where a step has loaded the first record, made the second one of it, and finds the third one stored. */
async function merge<Kind extends keyof CaseRecords>(
  kind: Kind,
  [loaded, own, stored]: CaseRecords[Kind][],
  ask: (photo?: string) => Promise<boolean>,
) {
  return { ...own, ...(await recordRules[kind].merge({ noted: [loaded], own, stored }, ask)) }
}

const photo = (url: string, photoName = 'other') => ({ url: `image/${url}`, version: '1', photoName })
const scan = { url: 'model/a.stl', version: '1', photoName: 'fileMaxilla' }
const ROD = '●扫描杆品牌：安特●'

/** Photos as "url place"; `ask` answers whether his own shall replace the colleague's. */
it.each([
  ['added ones join', ['a'], ['a', 'b'], ['a', 'c'], ['a', 'b', 'c'], []],
  ['removed ones go', ['a', 'b', 'c'], ['a', 'c'], ['a', 'b'], ['a'], []],
  ['a moved one stays where it was put', ['a'], ['a'], ['a maxilla'], ['a maxilla'], []],
  ['a slot has room for one', [], ['a maxilla'], ['b maxilla'], ['a maxilla', 'b imagePool'], ['上颌颌面']],
  [
    'one slot, filled from the pool by both',
    ['a', 'b'],
    ['a maxilla', 'b'],
    ['a', 'b maxilla'],
    ['a maxilla', 'b imagePool'],
    ['上颌颌面'],
  ],
  ['a cleared pool leaves what was put into slots', ['a', 'b'], ['a maxilla', 'b'], [], ['a maxilla'], []],
] as const)('photos: %s', async (_, loaded, own, now, merged, asked) => {
  const record = (list: readonly string[]) => ({
    imageInfoList: list.map((text) => photo(...(text.split(' ') as [string]))),
  })
  const ask = vi.fn(async () => true)
  const { imageInfoList } = await merge('images', [record(loaded), record(own), record(now)], ask)
  expect(imageInfoList).toEqual(record(merged).imageInfoList)
  expect(ask.mock.calls).toEqual(asked.map((place) => [place]))
})

it('joins the shade photos that lie among the products, and asks nothing for them', async () => {
  const record = (...colorimetric: string[]) => ({
    produceRequirement: JSON.stringify({ dentures: [1], colorimetric }),
  })
  const ask = vi.fn()
  const { produceRequirement } = await merge('images', [record('a'), record('a', 'b'), record('c')], ask)
  expect(JSON.parse(produceRequirement!)).toEqual({ dentures: [1], colorimetric: ['b', 'c'] })
  expect(ask).not.toHaveBeenCalled()
})

const saved = {
  produceRequirement: '{"dentures":[]}',
  produceRemark: `急${ROD}`,
  imageInfoList: [scan],
  postModel: false,
}
const products = { ...saved, produceRequirement: '{"dentures":[1]}', produceRemark: `不急${ROD}` }
const mailed = { ...saved, produceRemark: '急', imageInfoList: [], postModel: true, expressType: 1 }

it('lays the products of one over the models of the other', async () => {
  const ask = vi.fn()
  for (const [own, now] of [
    [products, mailed],
    [mailed, products],
  ]) {
    expect(await merge('images', [saved, own, now], ask)).toMatchObject({
      ...{ produceRequirement: products.produceRequirement, produceRemark: '不急' },
      ...{ imageInfoList: [], postModel: true, expressType: 1 },
    })
  }
  expect(ask).not.toHaveBeenCalled()
})

it('keeps the words of one beside the products of the other', async () => {
  const ask = vi.fn()
  const worded = { ...saved, produceRemark: `不急${ROD}` }
  const chosen = { ...saved, produceRequirement: products.produceRequirement }
  expect(await merge('images', [saved, worded, chosen], ask)).toMatchObject(products)
  expect(await merge('images', [saved, chosen, worded], ask)).toMatchObject(products)
  expect(ask).not.toHaveBeenCalled()
})

it('takes what a form adds by itself for no answer', async () => {
  const ask = vi.fn()
  const own = { produceRemark: '急', postModel: false, expressType: 1, isCollect: false, modelChecked: [] }
  const scanned = { postModel: false, scanOrderInfo: '{"scanType":6}', modelChecked: [8] }
  expect(await merge('images', [{}, own, scanned], ask)).toMatchObject({ ...scanned, produceRemark: '急' })
  expect(ask).not.toHaveBeenCalled()
})

it.each([
  [true, { mainDesc: [1] }],
  [false, { mainDesc: [2] }],
])('asks where both have changed the same answers, his own to hold: %s', async (isOwn, held) => {
  const stored = (mainDesc: number) => ({ diagnosisInfo: { mainDesc: [mainDesc], remark: null } })
  const own = { batch: '', diagnosisInfo: '{"mainDesc":[1]}' }
  const ask = vi.fn(async () => isOwn)
  const { diagnosisInfo } = await merge('diagnosis', [stored(0), own, stored(2)], ask)
  expect(recordRules.diagnosis.isSame({ diagnosisInfo }, { diagnosisInfo: held })).toBe(true)
  expect(ask).toHaveBeenCalledOnce()
  // Both mean the same.
  await merge('diagnosis', [stored(0), own, stored(1)], ask)
  expect(ask).toHaveBeenCalledOnce()
})

it('takes the patient whom a correction has stored with the order for no change of its doctor', async () => {
  const ask = vi.fn()
  const own = { patientId: '7', doctorName: '李医生', doctorMobile: '' }
  expect(await merge('base', [{ brandId: 5 }, own, { brandId: 5, patientId: '7' }], ask)).toMatchObject(own)
  expect(ask).not.toHaveBeenCalled()
})

it.each(['急', '[急]', '[1]', '"急"'])(
  'takes the remark %s for the same one without the blanks at its ends',
  (remark) => {
    expect(recordRules.diagnosis.isSame({ remark: ` ${remark} ` }, { remark })).toBe(true)
  },
)

it('knows the same case again, whatever the laboratory notes in it', () => {
  const one = { ...saved, imageInfoList: [photo('a'), photo('b')], expressNo: 'jdv1' }
  const other = { ...saved, imageInfoList: [photo('b'), photo('a')], expressNo: 'jdv2', updateTime: 'now' }
  expect(recordRules.images.isSame(one, other)).toBe(true)
  expect(recordRules.images.isSame(one, { ...other, postModel: true })).toBe(false)
})
