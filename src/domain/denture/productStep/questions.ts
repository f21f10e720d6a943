import { isBridge, positionsOf } from '../positions'
import { isVeneer } from '../productName'
import { type ToothChart, type ToothMarks, joinAll } from './chart'
import { chartOf, withChart } from './chartRows'
import { fitsBase } from './fits'
import { hasSameProduct } from './joinedCrown'
import type { DentureOffer } from './offer'
import { hasPartnerCrown } from './partnerCrowns'
import type { OrderProperty, ProductStep } from './step'

/*
 * What has to be asked before a change, because chosen things would go with it. Nothing to ask: undefined.
 */

/** Before `toothChange`. Whoever agrees gets `clearBoutiqueProducts` first. */
export function toothQuestion(step: ProductStep, tooth: string, mark: keyof ToothMarks): string | undefined {
  const isNewPostCore = mark === 'isPostCore' && !step.postCoreData.some(({ position }) => position === tooth)
  return isNewPostCore && hasPartnerCrown(step) ? '选择桩核切换将清空vazu牙位信息' : undefined
}

/** What the crowns of a changed chart have lost, as it wasn't the same for all of their teeth. */
export function lostWith(step: ProductStep, chart: ToothChart, offer: DentureOffer): string | undefined {
  const { tableData } = withChart(step, chart, offer)
  const changes = tableData.flatMap((after) =>
    positionsOf(after).flatMap((tooth) => {
      const before = step.tableData.find((row) => positionsOf(row).includes(tooth))
      return before ? { tooth, before, after } : []
    }),
  )
  const isLost: Record<string, (change: (typeof changes)[number]) => unknown> = {
    产品: ({ before, after }) => before.texture && !hasSameProduct(before, after),
    设计要求: ({ before, after }) => before.specification && before.specification !== after.specification,
    牙色: ({ tooth, before, after }) => before.positionColor?.[tooth] && !after.positionColor?.[tooth],
  }
  return Object.keys(isLost).find((what) => changes.some(isLost[what]))
}

/** Before `oneClickChanged`. */
export function joinQuestion(step: ProductStep, kind: 0 | 1, offer: DentureOffer): string | undefined {
  const lost = lostWith(step, joinAll(chartOf(step), kind === 1), offer)
  return lost && `将清空已选${lost}，是否切换成${kind ? '连冠' : '单冠'}`
}

/** Before `changeOrderProperty`. Whoever gives up the partner's crowns gets `clearBoutiqueProducts` first. */
export function propertyQuestion(step: ProductStep, choice: OrderProperty): string | undefined {
  const { tableData, explantData, postCoreData } = step
  if (choice === '种植') return hasPartnerCrown(step) ? '切换将清空vazu牙位信息' : undefined
  const isLost =
    choice === '仅贴面'
      ? explantData.length + postCoreData.length > 0 ||
        tableData.some((row) => isBridge(row) || (row.textureType && !isVeneer(row)))
      : explantData.some(({ implantSystem, retention }) => implantSystem || retention) ||
        tableData.some((row) => row.textureType && !fitsBase(row, '常规'))
  return isLost ? '切换将清空牙位详细信息' : undefined
}
