import type { AgeRule } from '@/domain/records/brand'
import type { AlignerSeries } from './alignerSeries'

/** Whether a series is meant for patients of this age; undefined when it has no rule. */
function suitsAge({ type, minAge, maxAge, upAge, downAge }: AgeRule, age: number): boolean | undefined {
  if (type === 0) return age >= (minAge ?? 0) && age < (maxAge ?? 120)
  if (type === 1) return age >= (upAge ?? 0)
  if (type === 2) return age < (downAge ?? 0)
}

/** What to tell of a series that is not meant for this age; undefined when there is nothing to tell. */
export function ageReminder(all: AlignerSeries[], chosen: AlignerSeries, age: number): string | undefined {
  if (suitsAge(chosen.age, age) !== false) return undefined
  const suitable = all.filter((series) => suitsAge(series.age, age)).map(({ label }) => label)
  const values: Record<string, unknown> = {
    ...chosen.age,
    series: chosen.label,
    age,
    product: suitable.length ? `适用产品：${suitable.join('、')}` : '',
  }
  return (chosen.age.proTip ?? '').replace(/\{(\w+)\}/g, (_, key: string) => String(values[key] ?? ''))
}
