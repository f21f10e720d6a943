import { type Kind, defineArea } from '../area'
import { move, paidFor } from '../orders'
import { sampleChild } from '../samples/child'
import { checkData, produce, review, ship, to } from '../steps'

/** Paid by its plan, as aligners are. */
const kind: Kind = {
  steps: {
    2: checkData,
    4: [to('待设计', 30)],
    30: [to('设计中', 31)],
    31: [review('送审', { price: 280_000 })],
    14: [to('提供方案', 20)],
    16: [to('重新设计', 31)],
    22: [produce('排产', 23)],
    23: [ship],
  },
  produce({ stage: { diagnosis } }) {
    const text = JSON.stringify(diagnosis?.childProduct ?? [{ num: 1 }])
    return { remark: { produceRequirement: text }, record: { produceInfo: text } }
  },
  paid: (at, { paid }) => move(at, paidFor, { payType: paid?.payType }),
}

export const child = defineArea({
  seed(backend) {
    sampleChild(backend)
    return {}
  },

  kinds: { 8: kind },
})
