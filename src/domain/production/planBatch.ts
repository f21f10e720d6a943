import type { PayRecord, ProduceInfo } from '@/domain/pay/records'
import { toRecord } from '@/utils/records'
import { type Id, isEmpty } from '@/utils/values'
import type { NextBatch } from './batchEnd'

/** The steps that were paid for with the first instalment. */
const FIRST_INSTALMENT = 6

/** The aligners that are ordered with the payment of a plan: as saved before, else what can be made next. */
export function planBatch(record: PayRecord, programId: Id, placement?: Partial<NextBatch>): NextBatch {
  const { programInfo, payFlag, produceInfo, product, activePrice, activeTotal, give, wearCycle, produceWay } = record
  const saved = toRecord(produceInfo) as ProduceInfo | undefined
  const made = payFlag === 1 ? FIRST_INSTALMENT : 0
  const steps: Partial<NextBatch> = saved
    ? { ...saved, beginStep: saved.begin, endStep: saved.end }
    : { beginStep: made, alreadyStep: made, ...placement, endStepReset: true }
  return {
    totalStep: programInfo?.totalSteps,
    maxStep: programInfo?.maxStep,
    ...steps,
    // Prices and limits are those of this payment; a remark belongs to the batch that it was written for.
    programId,
    product,
    activePrice,
    activeTotal,
    give,
    wearCycle,
    produceWay,
    remark: saved?.remark,
    device: isEmpty(placement?.device) ? record.device : placement?.device,
  }
}
