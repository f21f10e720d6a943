import { PRODUCT } from '@/domain/products'
import type { DesignGroup, ImageRecord } from '@/domain/records/image'
import type { Backend } from '../area'
import { day } from '../clock'
import { decide } from '../core/plans'
import { press, receive } from './aligners'
import { paidOrder } from './paidOrder'

const material = {
  support: { type: '支架', specification: '钴铬合金', model: '标准', price: 500 },
  artificialTooth: { brand: '示例树脂牙', type: '树脂牙', price: 20 },
}

/** For both jaws, with a try-in. */
export const sampleDesign = (): ImageRecord => {
  const upper: DesignGroup = { missingWithRepair: [14, 15], abutmentTooth: [13], missingColor: { 14: 'A2', 15: 'A2' } }
  const lower: DesignGroup = { missingWithRepair: [36, 37], abutmentTooth: [35], missingColor: { 36: 'A2', 37: 'A2' } }
  return {
    ...{ imageInfoList: [], postModel: false, scanOrderInfo: '{"scanType":6}', orderProperty: 0 },
    ...{ tryOnBracket: true, dentureProgramDecision: false, trayRequire: null },
    upRestoreDesignGroup: [{ ...upper, material }],
    downRestoreDesignGroup: [{ ...lower, material }],
  }
}

/** Two restorations that the dentist has to try in. */
export function sampleTryIn(backend: Backend) {
  backend.clock.ago(9 * day, () => {
    const sample = { name: '示例患者未', mobile: '13900000028', orderType: PRODUCT.removable, brandSerie: '标准' }
    const at = paidOrder(backend, sample, { images: sampleDesign() })
    press(at, '通过', '设计', '送审')
    decide(backend, backend.state.plans.at(-1)!.id, true)
    press(at, '试戴排产')
    receive(at)
  })
}
