import { STATUS } from '@/domain/order/orderStatus'
import { type OrderType, PRODUCT } from '@/domain/products'
import type { ImageRecord } from '@/domain/records/image'
import type { Backend } from '../area'
import { latest, move, newOrder } from '../core/orders'
import { addPatient } from '../core/patients'

interface Sample {
  clinicId: string
  orderType?: OrderType
  patient: { name: string; gender: number; birthday: string; mobile: string }
  doctorName: string
  brandId: number
  brandSerie: string
  status?: number
  quick?: boolean
  images?: ImageRecord
}

function addCase(
  backend: Backend,
  { clinicId, orderType = PRODUCT.aligner, patient, status = STATUS.submitted, quick, images, ...info }: Sample,
) {
  const order = newOrder(backend, clinicId, orderType)
  const { patientId } = addPatient(backend, clinicId, patient)
  Object.assign(order, { quick, info: { orderType, patientId, type: 1, stageType: 1, lqgStatus: false, ...info } })
  order.stages[0].images = images
  move(latest(backend, order), status)
}

/** Cases with which the clinics start. */
export function sampleCases(backend: Backend) {
  const { state, clock } = backend
  const tomorrow = clock.date(24 * 3600_000)

  addCase(backend, {
    clinicId: 'c3',
    patient: { name: '测试患者丙', gender: 0, birthday: '1998-03-12', mobile: '13900000003' },
    doctorName: '测试医生乙',
    brandId: 2,
    brandSerie: '极光版',
    images: {
      imageInfoList: [],
      postModel: true,
      modelChecked: [0],
      accessory: '{"咬合记录":1}',
      addressId: state.addresses.find(({ clinicId }) => clinicId === 'c3')?.id,
      expressType: 1,
      expressStartTime: `${tomorrow} 09:00:00`,
      expressEndTime: `${tomorrow} 10:00:00`,
      expressStatus: '1',
      expressNo: 'SF1001',
    },
  })

  const first = { clinicId: 'c1', doctorName: '测试医生甲' }
  addCase(backend, {
    ...first,
    patient: { name: '测试患者丁', gender: 1, birthday: '2014-09-01', mobile: '13900000004' },
    brandId: 2,
    brandSerie: 'TEEN版',
    status: STATUS.incomplete,
  })
  addCase(backend, {
    ...first,
    patient: { name: '测试患者戊', gender: 0, birthday: '1985-11-20', mobile: '13900000005' },
    orderType: PRODUCT.denture,
    brandId: 3,
    brandSerie: '经典版',
    quick: true,
    images: {
      imageInfoList: [],
      paperProduct: 'static/paperProdExample.png',
      postModel: false,
      scanOrderInfo: '{"scanType":6}',
      produceRemark: '邻接稍紧',
    },
  })
}
