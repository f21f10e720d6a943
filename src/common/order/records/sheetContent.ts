import type { PaySheet } from '@/api/stage'
import type { LabelRow } from '@/common/pay/LabelRows.vue'
import { INVISIBLE_ACTIVE_TYPE } from '@/domain/aligner/membranes'
import { rangeText, stepText } from '@/domain/production/alignerText'
import type { AttachedProduction } from '@/domain/production/attachedProduction'
import { AURORA } from '@/domain/production/aurora'
import { type OrderType, PRODUCT } from '@/domain/products'
import { isEmpty } from '@/utils/values'
import { PLAN } from './paySheet'

/** Both jaws in one line; what a jaw does not get is empty. */
const byJaw = (up: string, down: string) => [up && `上颌：${up}`, down && `下颌：${down}`].filter(Boolean).join(' ')

const countText = (count: unknown, unit: string) => (isEmpty(count) ? '' : `${String(count)}${unit}`)

/** -1 stands for a jaw that is not treated. */
const stepsText = (steps: unknown) => (steps === -1 ? '无' : countText(steps, '步'))

const piecesRow = (label: string, num: number | undefined, up: string, down: string): LabelRow => ({
  label,
  text: (up || down) && `${num ?? 0}个（${byJaw(up, down)}）`,
})

/** What is made for extra pieces of a running case. */
export function attachedRows(made: AttachedProduction, series?: string): LabelRow[] {
  const [soft, hard] = INVISIBLE_ACTIVE_TYPE
  const kinds = series === AURORA ? [soft, hard] : [{ ...hard, title: '矫治器' }]
  return [
    ...kinds.map(({ title, upKey, downKey, numKey }) =>
      piecesRow(`${title}：`, made[numKey], rangeText(made[upKey]), rangeText(made[downKey])),
    ),
    piecesRow('保持器：', made.retainerNum, stepText(made.retainerUp), stepText(made.retainerDown)),
    piecesRow('模版：', made.templateNum, stepText(made.templateUp), stepText(made.templateDown)),
  ]
}

/** What is produced with a payment; `series` is that of an aligner case. */
export function sheetContent(orderType: OrderType, sheet: PaySheet, series?: string): LabelRow[] {
  const { orderType: kind, upTotalSteps, downTotalSteps, attachInfo } = sheet
  if (orderType !== PRODUCT.aligner) {
    return [{ label: '保持器：', text: byJaw(countText(upTotalSteps, '个'), countText(downTotalSteps, '个')) }]
  }
  if (kind !== PLAN) return attachedRows((attachInfo ?? {}) as AttachedProduction, series)
  return [
    { label: '上颌：', text: stepsText(upTotalSteps) },
    { label: '下颌：', text: stepsText(downTotalSteps) },
  ]
}
