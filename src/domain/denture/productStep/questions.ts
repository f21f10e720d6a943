import { isBridge } from '../positions'
import { isVeneer } from '../productName'
import type { ToothMarks } from './chart'
import { hasPartnerCrown } from './partnerCrowns'
import type { CrownDraft, OrderProperty, ProductStep } from './step'

/*
 * What has to be asked before a change, because chosen things would go with it. Nothing to ask: undefined.
 */

/** Before `toothChange`. Whoever agrees gets `clearBoutiqueProducts` first. */
export function toothQuestion(step: ProductStep, tooth: string, mark: keyof ToothMarks): string | undefined {
  const isNewPostCore = mark === 'isPostCore' && !step.postCoreData.some(({ position }) => position === tooth)
  return isNewPostCore && hasPartnerCrown(step) ? '选择桩核切换将清空vazu牙位信息' : undefined
}

/** Whether all single (0) or all joined (1) would take a chosen product away. */
export const losesProducts = (crowns: CrownDraft[], kind: 0 | 1): boolean =>
  crowns.some((row) => row.texture && isBridge(row) === (kind === 0))

/** Before `oneClickChanged`. */
export const joinQuestion = ({ tableData }: ProductStep, kind: 0 | 1): string | undefined =>
  losesProducts(tableData, kind) ? `将清空已选产品，是否切换成${kind ? '连冠' : '单冠'}` : undefined

/** Before `changeOrderProperty`. Whoever gives up the partner's crowns gets `clearBoutiqueProducts` first. */
export function propertyQuestion(step: ProductStep, choice: OrderProperty): string | undefined {
  const { tableData, explantData, postCoreData } = step
  if (choice === '种植') return hasPartnerCrown(step) ? '切换将清空vazu牙位信息' : undefined
  const isLost =
    choice === '仅贴面'
      ? explantData.length + postCoreData.length > 0 ||
        tableData.some((row) => isBridge(row) || (row.textureType && !isVeneer(row)))
      : explantData.some(({ implantSystem, retention }) => implantSystem || retention) ||
        tableData.some(({ enableType }) => enableType?.includes(2))
  return isLost ? '切换将清空牙位详细信息' : undefined
}
