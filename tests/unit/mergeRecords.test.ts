import { expect, it, vi } from 'vitest'
import { recordRules } from '@/domain/records/mergeRecords'

const photo = (url: string, photoName = 'other') => ({ url: `image/${url}`, version: '1', photoName })
const scan = { url: 'model/a.stl', version: '1', photoName: 'fileMaxilla' }
const ROD = '●扫描杆品牌：安特●'

/** Photos as "url place"; `ask` answers whether his own shall replace the colleague's. */
it.each([
  ['added ones join', ['a'], ['a', 'b'], ['a', 'c'], ['a', 'b', 'c'], []],
  ['removed ones go', ['a', 'b', 'c'], ['a', 'c'], ['a', 'b'], ['a'], []],
  ['a moved one stays where it was put', ['a'], ['a'], ['a maxilla'], ['a maxilla'], []],
  ['a slot has room for one', [], ['a maxilla'], ['b maxilla'], ['a maxilla'], ['上颌颌面']],
] as const)('photos: %s', async (_, loaded, own, now, merged, asked) => {
  const record = (list: readonly string[]) => ({
    imageInfoList: list.map((text) => photo(...(text.split(' ') as [string]))),
  })
  const ask = vi.fn(async () => true)
  const versions = { loaded: record(loaded), own: record(own), now: record(now) }
  expect((await recordRules.images.merge(versions, ask)).imageInfoList).toEqual(record(merged).imageInfoList)
  expect(ask.mock.calls).toEqual(asked.map((place) => [place]))
})

it('joins the shade photos that lie among the products, and asks nothing for them', async () => {
  const record = (...colorimetric: string[]) => ({
    produceRequirement: JSON.stringify({ dentures: [1], colorimetric }),
  })
  const ask = vi.fn()
  const versions = { loaded: record('a'), own: record('a', 'b'), now: record('c') }
  const { produceRequirement } = await recordRules.images.merge(versions, ask)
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
    expect(await recordRules.images.merge({ loaded: saved, own, now }, ask)).toMatchObject({
      ...{ produceRequirement: products.produceRequirement, produceRemark: '不急' },
      ...{ imageInfoList: [], postModel: true, expressType: 1 },
    })
  }
  expect(ask).not.toHaveBeenCalled()
})

it.each([
  [true, { mainDesc: [1] }],
  [false, { mainDesc: [2] }],
])('asks where both have changed the same answers, his own to hold: %s', async (isOwn, held) => {
  const stored = (mainDesc: number) => ({ diagnosisInfo: { mainDesc: [mainDesc], remark: null } })
  const own = { batch: '', diagnosisInfo: '{"mainDesc":[1]}' }
  const ask = vi.fn(async () => isOwn)
  const { merge, isSame } = recordRules.diagnosis
  const merged = await merge({ loaded: stored(0), own, now: stored(2) }, ask)
  expect(isSame(merged, { diagnosisInfo: held })).toBe(true)
  expect(ask).toHaveBeenCalledOnce()
  // Both mean the same.
  await merge({ loaded: stored(0), own, now: stored(1) }, ask)
  expect(ask).toHaveBeenCalledOnce()
})

it('knows the same case again, whatever the laboratory notes in it', () => {
  const one = { ...saved, imageInfoList: [photo('a'), photo('b')], expressNo: 'jdv1' }
  const other = { ...saved, imageInfoList: [photo('b'), photo('a')], expressNo: 'jdv2', updateTime: 'now' }
  expect(recordRules.images.isSame(one, other)).toBe(true)
  expect(recordRules.images.isSame(one, { ...other, postModel: true })).toBe(false)
})
