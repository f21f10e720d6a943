import type { AttachedProduction } from '@/domain/production/attachedProduction'
import { productionDetail } from '@/domain/production/productionDetail'
import { toYuan } from '@/utils/money'
import { isEmpty } from '@/utils/values'
import { refuse } from '../area'
import { totalSteps } from './alignerPlan'
import { surplusPrice } from './alignerSeries'
import type { Plan } from './plans'

/** Of each kind some pieces are free; in cents each one more. */
const extraPrices = {
  activeA: { free: 1, price: surplusPrice },
  active: { free: 1, price: surplusPrice },
  retainer: { free: 1, price: 10_000 },
  template: { free: 0, price: 5000 },
}

/** Extra pieces of a running case as they were ordered, counted and priced; the price is in cents. */
export function priceExtras(plan: Plan, ordered: AttachedProduction) {
  const aligners = (range: AttachedProduction['activeUp'], jaw: 'activeUpNum' | 'activeDownNum') => {
    const { stepStart, stepEnd } = range ?? {}
    if (isEmpty(stepStart)) return 0
    const steps = { begin: Number(stepStart), end: Number(stepEnd) }
    return productionDetail(plan.produceJson, steps).content[jaw]
  }
  const single = (...steps: unknown[]) => steps.filter((step) => !isEmpty(step)).length
  const { activeAUp, activeADown, activeUp, activeDown, retainerUp, retainerDown, templateUp, templateDown } = ordered
  const lastOnes = [activeAUp, activeADown, activeUp, activeDown].map((range) => range?.stepEnd)
  const steps = [...lastOnes, retainerUp, retainerDown, templateUp, templateDown]
  if (steps.some((step) => Number(step) > totalSteps(plan))) refuse('生产步数有误，请重新下单')
  const counts = {
    activeA: aligners(activeAUp, 'activeUpNum') + aligners(activeADown, 'activeDownNum'),
    active: aligners(activeUp, 'activeUpNum') + aligners(activeDown, 'activeDownNum'),
    retainer: single(retainerUp, retainerDown),
    template: single(templateUp, templateDown),
  }
  const priced = (Object.keys(counts) as (keyof typeof counts)[]).map((kind) => {
    const { free, price } = extraPrices[kind]
    return { kind, num: counts[kind], free, price, cost: Math.max(counts[kind] - free, 0) * price }
  })
  return {
    content: Object.assign(
      { ...ordered },
      ...priced.map(({ kind, num, free, price, cost }) => ({
        [`${kind}Num`]: num,
        [`${kind}FreeNum`]: free,
        [`${kind}UnitPrice`]: toYuan(price),
        [`${kind}Price`]: toYuan(cost),
      })),
    ) as AttachedProduction,
    price: priced.reduce((sum, { cost }) => sum + cost, 0),
  }
}
