import { INVISIBLE_ACTIVE_TYPE } from '@/domain/aligner/membranes'
import type { Cents } from '@/domain/pay/bill'
import { toCents } from '@/utils/money'
import { isEmpty } from '@/utils/values'
import { AURORA } from './aurora'

type Step = number | string

interface Range {
  stepStart?: Step
  stepEnd?: Step
}

type Kind = 'activeA' | 'active' | 'retainer' | 'template'

/** Extra pieces for a running case; what a jaw does not get is empty. Prices are in yuan. */
export type AttachedProduction = { [Key in `${'activeA' | 'active'}${'Up' | 'Down'}`]?: Range | null } & {
  [Key in `${'retainer' | 'template'}${'Up' | 'Down'}`]?: Step
} & { [Key in `${Kind}${'Num' | 'Price' | 'FreeNum' | 'UnitPrice'}`]?: number }

interface AttachedItem {
  title: string
  /** By jaw, behind a label of their own. */
  steps: string[]
  label: string
  num: number
  price: Cents
  /** So many are free; each one more costs so many yuan. */
  freeNum: number
  unitPrice: number
}

const rangeText = (range?: Range | null) =>
  isEmpty(range?.stepStart) ? '' : `${range?.stepStart}步-${range?.stepEnd}步`
const stepText = (step?: Step) => (isEmpty(step) ? '' : `${step}步`)

/** What is made, kind by kind. */
export function attachedItems(made: AttachedProduction, series?: string): AttachedItem[] {
  const item = (kind: Kind, title: string, up: string, down: string, label = `${title}：`): AttachedItem => ({
    title,
    label,
    steps: [up && `上颌：${up}`, down && `下颌：${down}`].filter(Boolean),
    num: made[`${kind}Num`] ?? 0,
    price: toCents(made[`${kind}Price`]),
    freeNum: made[`${kind}FreeNum`] ?? 0,
    unitPrice: made[`${kind}UnitPrice`] ?? 0,
  })
  const [soft, hard] = INVISIBLE_ACTIVE_TYPE
  const isAurora = series === AURORA
  return [
    ...(isAurora ? [item('activeA', soft.title, rangeText(made.activeAUp), rangeText(made.activeADown))] : []),
    item('active', isAurora ? hard.title : '矫治器', rangeText(made.activeUp), rangeText(made.activeDown)),
    item('retainer', '保持器', stepText(made.retainerUp), stepText(made.retainerDown)),
    item('template', '模板', stepText(made.templateUp), stepText(made.templateDown), '模版：'),
  ].filter(({ steps }) => steps.length)
}
