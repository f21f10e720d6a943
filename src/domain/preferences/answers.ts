import type { OrderType } from '@/domain/products'
import { type Id, isEmpty } from '@/utils/values'
import type { PreferenceItem, PreferenceOption } from './preferenceItem'
import { formatPrefer, isNumericKeys } from './preferFormat'

/** The chosen option, with what was typed into its field; of a free text only that. */
export interface Answer {
  id?: Id
  value: string
}

/** By the items' keys; without an entry there is no answer. */
export type Answers = Record<number, Answer | undefined>

/** What was typed, or the nearest number that the option allows. */
export function withinBounds({ min, max }: PreferenceOption, value: string): string {
  if (min !== undefined && Number(value) < min) return String(min)
  if (max !== undefined && Number(value) > max) return String(max)
  return value
}

function readAnswer(item: PreferenceItem, stored: unknown): Answer | undefined {
  if (isEmpty(stored)) return undefined
  if (item.mode === 'textarea') return { value: String(stored) }
  const [id, ...typed] = String(stored).split(':')
  const option = item.option.find((one) => String(one.id) === id)
  if (!option || (option.placeholder && !typed.length)) return undefined
  return { id: option.id, value: withinBounds(option, typed.join(':')) }
}

/** What a clinic has chosen, from its record's content; `orderType` tells how to read an older one. */
export function readAnswers(items: PreferenceItem[], orderType: OrderType, content: Record<string, unknown>): Answers {
  const stored = isNumericKeys(content) ? content : formatPrefer(orderType, content)
  return Object.fromEntries(items.map((item) => [item.key, readAnswer(item, stored[item.key])]))
}

/** The first item whose chosen option still waits for its value. */
export const unfinishedItem = (items: PreferenceItem[], answers: Answers) =>
  items.find((item) => {
    const answer = answers[item.key]
    const option = item.mode === 'radio' && item.option.find(({ id }) => id === answer?.id)
    return option && option.placeholder && !answer?.value.trim()
  })

function writeAnswer(item: PreferenceItem, answer: Answer | undefined): Id {
  if (!answer) return ''
  if (item.mode === 'textarea') return answer.value
  const option = item.option.find(({ id }) => id === answer.id)
  if (!option) return ''
  if (answer.value) return `${option.id}:${withinBounds(option, answer.value)}`
  return option.placeholder ? '' : option.id
}

/** The content to store: every item has its entry, an empty one without an answer. */
export function writeAnswers(items: PreferenceItem[], answers: Answers): Record<string, Id> {
  return Object.fromEntries(items.map((item) => [item.key, writeAnswer(item, answers[item.key])]))
}
