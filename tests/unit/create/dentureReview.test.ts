import { expect, it } from 'vitest'
import { productSections } from '@/domain/denture/productSections'
import type { ImageRecord } from '@/domain/records/image'
import { missingData } from '@/routes/create/dentureTeeth/component/missingData'

const shades = { 11: 'V29-2M1' }
const crown = { position: '11', texture: '甲', textureType: '全瓷冠', color: shades, count: 1, price: 300 }
const post = { ...crown, position: '26', textureType: '纤维桩', isHandle: true }
const implant = {
  ...{ position: '12', implantSystem: 'Q1', retention: '螺丝固位（工厂粘冠）', hasAnalog: true, analog: false },
  ...{ grindCost: 200, price: 400 },
}
const scanned = { postModel: false, scanOrderInfo: '{"scanType":6}' }
const mailed = {
  ...{ postModel: true, expressType: 1, addressId: 1 },
  ...{ expressStartTime: '2999-01-01 09:00:00', expressEndTime: '2999-01-01 10:00:00' },
}
const file = (photoName: string) => ({ photoName, url: `model/${photoName}.stl` })

function record(rows: object, more: ImageRecord = {}, dentureInfo: object = { orderProperty: '常规' }): ImageRecord {
  return {
    ...{ confirmDelivery: 0, postSubs: true, ...scanned, produceRemark: '●扫描杆品牌：安特●' },
    ...{ produceRequirement: JSON.stringify(rows), dentureInfo: JSON.stringify(dentureInfo) },
    ...more,
  }
}

const order = { patientId: '1', doctorName: '测试医生', brandId: 3, brandSerie: '经典版' }
const missing = (images: ImageRecord, of = order) =>
  missingData(of, images).flatMap(({ items }) => items.map(({ text }) => text))

const veneers = (dentalIssues = '') => ({ orderProperty: '仅贴面', dentalIssues })
const byPhoto = { ...crown, color: { 11: 'V29-根据比色图确定' } }

it.each<[string, ImageRecord, string[]]>([
  ['a crown', record({ dentures: [crown] }), []],
  ['a post-core alone', record({ postCore: [post] }), []],
  ['no tooth', record({}), ['设计单详情']],
  ['a crown without a shade', record({ dentures: [{ ...crown, color: null }] }), ['设计单详情']],
  ['a try-in without a product', record({ dentures: [crown, { ...crown, texture: '', tryIn: true }] }), ['试戴详情']],
  ['nobody to bring the analog', record({ implants: [implant] }, { postSubs: null }), ['种植单详情']],
  ['an open question for a handle', record({ postCore: [{ ...post, isHandle: null }] }), ['桩核详情']],
  ['implants that were forgotten', record({ dentures: [crown] }, {}, { orderProperty: '种植' }), ['种植单详情']],
  ['a shade by photos that are not there', record({ dentures: [byPhoto] }), ['比色图上传']],
  ['a shade by photos', record({ dentures: [byPhoto], colorimetric: ['a.png'] }), []],
  ['veneers', record({ dentures: [crown] }, {}, veneers()), ['牙齿问题', '比色图上传']],
  ['veneers with all', record({ dentures: [crown], colorimetric: ['a.png'] }, {}, veneers('氟斑牙')), []],
  ['mailed models', record({ dentures: [crown] }, { ...mailed, scanOrderInfo: '' }), []],
  [
    'mailed models and half a scan',
    record({}, { ...mailed, imageInfoList: [file('fileOcclusion')] }),
    ['设计单详情', '数字模型'],
  ],
  ['a pick-up without an address', record({ dentures: [crown] }, { ...mailed, addressId: undefined }), ['邮寄模型']],
  ['a scan of an implant without its rod', record({ implants: [implant] }, { produceRemark: '急' }), ['扫描杆品牌']],
])('the review of %s', (_name, images, items) => {
  expect(missing(images)).toEqual(items)
})

it('asks for the implants that were forgotten beside a post-core, as long as the case is open', () => {
  const images = record({ postCore: [post] }, {}, { orderProperty: '种植' })
  expect(missingData(order, images, '种植').flatMap(({ items }) => items)).toEqual([{ text: '种植单详情' }])
})

it('holds a paid case back by its models alone, since nothing else can be corrected', () => {
  const paid = { ...order, firstPayTime: '2026-05-06 10:30:00' }
  const images = record({ implants: [implant] }, { postSubs: null })
  expect(missing(images, paid)).toEqual([])
  expect(missing({ ...images, scanOrderInfo: '' }, paid)).toEqual(['数字模型'])
})

it('names a crown of the partner with its series', () => {
  const lines = (brandName: string) =>
    productSections(record({ dentures: [crown] }), { brandName, brandSerie: '晶透' })[0].rows![0][1].text
  expect([lines('vazu'), lines('棠岳')]).toEqual(['晶透 甲(全瓷冠)', '甲(全瓷冠)'])
})

it('asks for everything of a case of which nothing is saved', () => {
  expect(missing({}, {} as typeof order)).toEqual([
    ...['选择患者', '诊断医生', '品牌', '系列'],
    ...['订单属性', '设计单详情', '发货前形态颜色拍照确认'],
    '数字模型',
  ])
})

const LENT = ['替代体/押金：', '研磨费用：', '总价：']

it.each<[boolean | null, string[], string, string[], number]>([
  [false, ['使用棠岳替代体'], '寄回替代体后联系客服退还押金', LENT, 25000],
  [true, ['自寄替代体'], '', LENT.slice(1), 20000],
  [null, [], '', LENT.slice(1), 20000],
])('an implant whose analog the clinic sends itself: %s', (postSubs, chosen, note, prices, total) => {
  const images = record({ implants: [implant], dentures: [crown], subsDeposit: 50 }, { postSubs })
  const [implants, ...others] = productSections(images)
  expect(implants).toMatchObject({ title: '种植系统', chosen, note })
  const priced = implants.rows![0].filter(({ amount }) => amount !== undefined)
  expect(priced.map(({ label }) => label)).toEqual(prices)
  expect(priced.at(-1)!.amount).toBe(total)
  expect(others.map(({ title }) => title)).toEqual(['设计单详情', '发货前形态颜色拍照确认'])
})
