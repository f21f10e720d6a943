import { positionsOf } from '../positions'
import { isSameSystem, onlyAdapter } from './adapters'
import { withCrowns } from './chartRows'
import { type DentureOffer, brandOf } from './offer'
import { newCrown } from './rows'
import type { ImplantDraft, ProductStep } from './step'

export type ImplantChange = 'implantType' | 'retention' | 'edge'

/** An adapted system goes with its implant system. */
function edited(before: ImplantDraft, row: ImplantDraft, offer: DentureOffer): ImplantDraft {
  const kept = isSameSystem(before, row) ? row.adapterInfo : {}
  return {
    ...row,
    analog: row.analog && row.hasAnalog && row.implantType !== '其他',
    adapterInfo: onlyAdapter(row, offer) ?? kept,
  }
}

export const changeImplant = (step: ProductStep, row: ImplantDraft, offer: DentureOffer): ProductStep => ({
  ...step,
  explantData: step.explantData.map((before) =>
    before.position === row.position ? edited(before, row, offer) : before,
  ),
})

/** Changes all implants as one was changed. */
export function changeImplants(
  step: ProductStep,
  model: ImplantDraft,
  change: ImplantChange,
  offer: DentureOffer,
): ProductStep {
  const { activeTab, implantType, implantSystem, hasAnalog, analog, analogPrice, price, retention, edge } = model
  const taken = {
    implantType: { activeTab, implantType, implantSystem, hasAnalog, analog, analogPrice, price },
    retention: { retention },
    edge: { edge },
  }[change]
  return { ...step, explantData: step.explantData.map((row) => edited(row, { ...row, ...taken }, offer)) }
}

/** Whether the abutment is bought. One that the clinic sends needs a crown to be made on it. */
export function switchAnalogChange(
  step: ProductStep,
  position: string,
  analog: boolean,
  offer: DentureOffer,
): ProductStep {
  const explantData = step.explantData.map((row) => (row.position === position ? { ...row, analog } : row))
  const hasCrown = step.tableData.some((row) => positionsOf(row).includes(position))
  const tableData = analog || hasCrown ? step.tableData : [...step.tableData, newCrown(position, offer)]
  return withCrowns({ ...step, explantData }, tableData)
}

/** Whether the clinic sends the implant analogs itself, or takes them against a deposit, which is fixed by the choice. */
export const analogChoice = (step: ProductStep, postSubs: boolean, offer: DentureOffer): ProductStep =>
  postSubs === step.postSubs ? step : { ...step, postSubs, subsDeposit: brandOf(offer).subsDeposit ?? '' }
