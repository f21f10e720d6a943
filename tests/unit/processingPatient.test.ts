import { expect, it } from 'vitest'
import type { ImageRecord } from '@/domain/records/image'
import { missingPatient } from '@/routes/shoppingMall/productCreate/patient/missingPatient'
import {
  type WishChanges,
  changePhotos,
  readWishes,
  wishRefusal,
  writeWishes,
} from '@/routes/shoppingMall/productCreate/patient/wishes'

const crown = { position: '36', texture: '高透', textureType: '全瓷冠甲', cutting: true, color: { 36: 'V29-2M2' } }
const byPhoto = { ...crown, color: { 36: 'V29-根据比色图确定' } }
const implant = { position: '36', implantSystem: '示例系统', retention: '', price: 260 }

const record = (products: object, more: ImageRecord = {}): ImageRecord => ({
  ...{ dentureProgramDecision: true, confirmDelivery: 0, postSubs: false, scanOrderInfo: '{"scanType":6}' },
  ...{ modelChecked: [8], dentureInfo: '{"orderProperty":"种植"}' },
  produceRequirement: JSON.stringify(products),
  ...more,
})
const onImplant = { dentures: [crown], implants: [implant] }
const ROD = '●扫描杆品牌：安特●'

it.each<[string, ImageRecord, string[], string | undefined]>([
  ['a crown', record({ dentures: [crown] }), [], undefined],
  ['a shade by a photo', record({ dentures: [byPhoto] }), ['比色图照片'], '请上传比色图照片'],
  ['a shade by a photo that is there', record({ dentures: [byPhoto], colorimetric: ['a.png'] }), [], undefined],
  ['an implant', record(onImplant, { produceRemark: ROD }), [], undefined],
  ['an implant without its scan rod', record(onImplant), ['扫描杆品牌'], '请完善扫描杆品牌信息'],
  [
    'an implant without an analog',
    record(onImplant, { produceRemark: ROD, postSubs: null }),
    ['是否付押金使用替代体'],
    '请选择替代体提供方式',
  ],
  ['nothing', {}, ['设计方案', '是否拍照确认', '数字模型'], undefined],
])('an order of %s: what its review lists, and what even a draft needs', (_name, images, items, refusal) => {
  const order = { doctorName: '测试医生', patientName: '测试患者甲' }
  expect(missingPatient(order, images).map(({ text }) => text)).toEqual(items)
  expect(wishRefusal(images)?.text).toBe(refusal)
})

it('changes the wishes of an order, and nothing else', () => {
  const products = { markUp: { markUpNum: 2 }, colorimetric: ['a.png', 'b.png'], subsDeposit: 100, dentures: [crown] }
  const before = record(products, { produceRemark: `急${ROD}` })
  /** Its answer was lost. */
  const tried = record({ ...products, colorimetric: ['a.png', 'b.png', 'e.png'] })
  const changes: WishChanges = {
    ...{ produceRemark: '●慢', dentureProgramDecision: false },
    ...changePhotos(before, { images: [before, tried] }, ['b.png', 'c.png']),
  }
  // Meanwhile the product step has got another photo.
  const meanwhile = { ...products, colorimetric: ['a.png', 'b.png', 'e.png', 'd.png'] }
  const now = { ...before, produceRequirement: JSON.stringify(meanwhile) }
  expect(writeWishes(now, readWishes(now, {}, changes))).toEqual({
    ...before,
    produceRemark: `•慢${ROD}`,
    dentureProgramDecision: false,
    produceRequirement: JSON.stringify({ ...products, colorimetric: ['b.png', 'd.png', 'c.png'] }),
  })
})

it('waits for no plan where the products have none', () => {
  const pressed = record({ dentures: [{ ...crown, cutting: false }] })
  expect(readWishes(pressed, {}, { dentureProgramDecision: false }).dentureProgramDecision).toBe(true)
})
