import { type ToothChart, type ToothMarks, chartWith, emptyChart, joinAll, toggleMark } from './chart'
import { chartOf, withChart } from './chartRows'
import type { DentureOffer } from './offer'
import { type ProductStep, newProductStep } from './step'

/** A tap on a tooth of the chart, or on one of its marks. */
export const toothChange = (
  step: ProductStep,
  tooth: string,
  mark: keyof ToothMarks,
  offer: DentureOffer,
): ProductStep => fullScreenConfirm(step, toggleMark(chartOf(step), tooth, mark), null, offer)

/** "全部连冠" is 1, "全部单冠" is 0. */
export const oneClickChanged = (step: ProductStep, kind: 0 | 1, offer: DentureOffer): ProductStep =>
  fullScreenConfirm(step, joinAll(chartOf(step), kind === 1), kind, offer)

/** Takes a chart that was changed elsewhere. */
export const fullScreenConfirm = (
  step: ProductStep,
  chart: ToothChart,
  oneClickType: ProductStep['oneClickType'],
  offer: DentureOffer,
): ProductStep => ({ ...withChart(step, chart, offer), oneClickType })

/** How far from the midline each quick choice of veneers goes. */
export const quickDental = { '前牙3-3': 3, '前牙4-4': 4, '前牙5-5': 5 }

/** Molars stay as they are. */
export function quickDentalChange(
  step: ProductStep,
  choice: keyof typeof quickDental,
  offer: DentureOffer,
): ProductStep {
  const chart = chartOf(step)
  const place = (tooth: string) => Number(tooth[1])
  const chosen = chartWith((tooth) =>
    place(tooth) > quickDental['前牙5-5'] ? chart[tooth] : { selected: place(tooth) <= quickDental[choice] },
  )
  return withChart(step, chosen, offer)
}

/** Begins anew: nothing comes back. */
export const resetDental = (step: ProductStep, offer: DentureOffer): ProductStep => ({
  ...withChart(step, emptyChart(), offer),
  seen: newProductStep().seen,
})
