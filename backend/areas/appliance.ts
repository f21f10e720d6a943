import { applianceTotal } from '@/domain/appliance'
import type { ApplianceLine } from '@/domain/records/diagnosis'
import { type Kind, defineArea } from '../area'
import type { At } from '../orders'
import { checkData, produce, review, ship, to } from '../steps'

const linesOf = ({ stage }: At) => (stage.diagnosis?.applianceProduct ?? []) as ApplianceLine[]

const kind: Kind = {
  steps: {
    2: checkData,
    4: [to('设计', 6)],
    6: [review()],
    14: [produce('排产', 23)],
    16: [to('重新设计', 6)],
    23: [ship],
  },
  price: (at) => linesOf(at).reduce((sum, line) => sum + applianceTotal(line), 0),
  payCard: (at) => ({ removeAppliance: JSON.stringify({ product: linesOf(at) }) }),
  produce(at) {
    const text = JSON.stringify(linesOf(at))
    return { remark: { produceRequirement: text }, record: { produceInfo: text } }
  },
}

export const appliance = defineArea({ kinds: { 7: kind } })
