import { PRODUCT } from '@/domain/products'
import type { ImageRecord } from '@/domain/records/image'
import type { DentureRequirement, ImplantRow } from '@/domain/records/requirement'
import type { Backend } from '../area'
import { writeMessage } from '../areas/messages'
import { cancel } from '../areas/progress'
import { day } from '../clock'
import { pay } from '../core/payments'
import { decide } from '../core/plans'
import { press, receive } from './aligners'
import { sampleBridge } from './denture'
import { draftOrder, paidOrder, unpaidOrder } from './paidOrder'

const implant: ImplantRow = {
  ...{ position: '36', count: 1, activeTab: '1', implantSystem: '示例种植系统', implantType: '' },
  ...{ hasAnalog: true, analog: false, grindCost: 60, price: null, retention: '螺丝固位', edge: '' },
  adapterInfo: { adapterSeries: '骨水平', adapterModel: 'RC 4.5' },
}

/** Milled crowns, of which a plan can be seen first. */
const crowns = sampleBridge().dentures.map((crown) => ({ ...crown, cutting: true }))

const ordered = (requirement: Partial<DentureRequirement> = {}): { images: ImageRecord } => ({
  images: {
    ...{ imageInfoList: [], postModel: false, scanOrderInfo: '{"scanType":6}' },
    ...{ dentureProgramDecision: false, confirmDelivery: 0 },
    dentureInfo: JSON.stringify({ orderProperty: requirement.implants ? '种植' : '常规' }),
    produceRequirement: JSON.stringify({ ...sampleBridge(), dentures: crowns, ...requirement }),
  },
})

const patient = (name: string, mobile: string) => ({
  ...{ name: `示例患者${name}`, mobile, orderType: PRODUCT.denture, brandSerie: '经典版' },
})

/** Dentures of 丁门诊, from a draft to one that waits for its acceptance. */
export function sampleDentures(backend: Backend) {
  const { clock, state } = backend

  clock.ago(12 * day, () => {
    const at = paidOrder(backend, patient('子', '13900000033'), ordered())
    press(at, '通过', '设计', '送审')
    decide(backend, state.plans.at(-1)!.id, true)
    press(at, '排产')
    const { orderId } = at.order
    const answer = { content: '', image: '', createTime: clock.text() }
    writeMessage(backend, { orderId, type: 3, answer: { ...answer, content: '邻接请再松一点' } })
    writeMessage(backend, { orderId, type: 4, answer })
    receive(at)
  })
  clock.ago(5 * day, () => {
    const dentures = [{ ...crowns[0], position: '36', color: { 36: 'V29-A2' }, count: 1 }]
    const at = paidOrder(backend, patient('癸', '13900000032'), ordered({ implants: [implant], dentures }))
    press(at, '通过', '基台选型', '送选型')
  })
  clock.ago(4 * day, () => {
    const at = unpaidOrder(backend, patient('酉', '13900000034'), ordered())
    pay(backend, state.sheets.at(-1)!, { payType: 4 })
    cancel(at, '患者不想做了')
  })
  clock.ago(2 * day, () => unpaidOrder(backend, patient('壬', '13900000031'), ordered()))
  clock.ago(day, () => draftOrder(backend, patient('戌', '13900000035'), {}))
}
