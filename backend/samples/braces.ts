import { PRODUCT } from '@/domain/products'
import type { ImageRecord } from '@/domain/records/image'
import type { Backend } from '../area'
import { day } from '../clock'
import { receiveBatch, shipBatch } from '../core/batches'
import { press } from './aligners'
import { mailModels } from './mailing'
import { paidOrder } from './paidOrder'

const scanned: ImageRecord = { imageInfoList: [], postModel: false, scanOrderInfo: '{"scanType":6}' }
const mailedLater: ImageRecord = { imageInfoList: [], postModel: true, expressType: 2 }

const guard = { requirement: '单色', thickness: '3mm', standard: '蓝色', price: 320, number: 1 }
const tray = {
  ...{ requirement: '带储药槽', thickness: '1mm', color: '透明', price: 160 },
  number: { upSteps: 1, downSteps: 1 },
}

const sports = (name: string, mobile: string) => ({
  name,
  mobile,
  orderType: PRODUCT.sportsBraces,
  brandSerie: '专业系列',
})
const sportsData = {
  images: { ...scanned, produceRequirement: JSON.stringify([guard]), produceRemark: '前牙区请适当加厚' },
}

/** Braces and retainers of 丁门诊, from refused data to a parcel that has arrived. */
export function sampleBraces(backend: Backend) {
  const { clock } = backend

  clock.ago(5 * day, () => {
    const at = paidOrder(backend, sports('示例患者丑', '13900000022'), sportsData)
    mailModels(at, clock.date(), clock.text(day))
    press(at, '通过', '排产')
  })
  clock.ago(4 * day, () => {
    const sample = { name: '示例患者寅', mobile: '13900000023', orderType: PRODUCT.whiteBraces, brandSerie: '居家系列' }
    const images = { ...mailedLater, produceRequirement: JSON.stringify([tray]) }
    press(paidOrder(backend, sample, { images }), '不通过')
  })
  clock.ago(30 * day, () => {
    const sample = { name: '示例患者卯', mobile: '13900000024', orderType: PRODUCT.retainer, brandSerie: '透明保持器' }
    const images = {
      ...scanned,
      produceRequirement: '均包裹牙龈2mm;1mm（推荐）',
      produceInfo: { upSteps: 2, downSteps: 1 },
    }
    press(paidOrder(backend, sample, { images }), '通过', '排产')
    const { id } = backend.state.batches.at(-1)!
    clock.advance(4 * day)
    shipBatch(backend, id)
    clock.advance(2 * day)
    receiveBatch(backend, id)
  })
  clock.ago(3 * day, () => {
    paidOrder(backend, sports('示例患者申', '13900000025'), sportsData).order.aside = 29
  })
}
