import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { Backend } from '../area'
import { day } from '../clock'
import { alignerPlan } from '../core/alignerPlan'
import { type At, move, openStage } from '../core/orders'
import { decide, sendPlan } from '../core/plans'
import { orderAligners, payPlan, press, receive, sendCase } from './aligners'

const clinicId = 'c5'
const days = 500
/** Its last change lies so many days back, so that newer ones lead the desk. */
const rest = 30
const caseCount = 2000
const entryCount = 5000
const stageCount = 10

/** How far its cases have come: data to be checked, refused, or being designed from. */
const roads = [
  [1, 2],
  [1, 2, 5],
  [1, 2, 4, 30, 31],
]

/** 戊门诊 has more of everything than a phone shows at once. */
export function sampleLargeClinic(backend: Backend) {
  backend.clock.ago(2000 * day, () => longTreatment(backend))
  // One text for each day: writing thousands of times takes longer than all the rest.
  const times = Array.from({ length: days }, (_, index) => backend.clock.text((index - days - rest) * day))
  for (let index = 0; index < caseCount; index++) addCase(backend, index, times[Math.floor((index * days) / caseCount)])
  for (let index = 0; index < entryCount; index++)
    addEntry(backend, index, times[Math.floor((index * days) / entryCount)])
}

/** Plain records: leading two thousand cases to their places would slow every reset down. */
function addCase({ state, newId }: Backend, index: number, createTime: string) {
  const patientId = String(newId())
  const remark = { dataId: newId(), dataName: '初诊资料' }
  state.patients.push({
    patientId,
    clinicId,
    name: `患者${index + 1}`,
    gender: index % 2,
    birthday: `${1970 + (index % 40)}-06-15`,
    age: null,
    mobile: String(13700000000 + index),
    avatarPath: '',
  })
  state.orders.push({
    orderId: String(24000000 + newId()),
    clinicId,
    userId: 'u4',
    orderType: PRODUCT.aligner,
    createTime,
    urgent: index % 10 === 0,
    info: { orderType: PRODUCT.aligner, patientId, doctorName: '测试医生丁', brandId: 2, brandSerie: '极光版' },
    stages: [
      {
        id: newId(),
        name: '初诊阶段',
        orderType: PRODUCT.aligner,
        events: roads[index % roads.length].map((status) => ({ status, createTime, remark })),
      },
    ],
  })
}

function addEntry({ state, newId }: Backend, index: number, createTime: string) {
  const isPaidIn = index % 3 < 2
  state.entries.push({
    id: newId(),
    clinicId,
    purse: 'balance',
    tayuvon: false,
    type: isPaidIn ? 2 : 4,
    amount: isPaidIn ? 50_000 : -80_000,
    createTime,
  })
}

/** Ten stages of twenty events each: data and design come back several times before a batch is made. */
function longTreatment(backend: Backend) {
  const at = sendCase(backend, clinicId, '示例患者亥', '13900000099')
  const { images, diagnosis } = at.stage
  treat(at)
  for (let stage = 1; stage < stageCount; stage++) {
    backend.clock.ago(-150 * stage * day, () => {
      const restart = { ...at, stage: openStage(at, `阶段重启${stage}`, STATUS.incomplete, { images, diagnosis }) }
      move(restart, STATUS.submitted)
      press(restart, '大致方案')
      treat(restart)
    })
  }
}

function treat(at: At) {
  press(at, '不通过')
  move(at, STATUS.submitted)
  press(at, '通过', '待设计', '设计中')
  for (const isPassed of [false, false, true]) {
    decide(at.backend, sendPlan(at, alignerPlan(40)).id, isPassed, { content: '请再收一点间隙', images: '' })
    if (!isPassed) press(at, '重新设计')
  }
  if (at.stage === at.order.stages[0]) {
    press(at, '提供方案')
    payPlan(at)
  }
  orderAligners(at, 0, 40)
  receive(at)
}
