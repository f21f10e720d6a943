import { isEmpty } from '@/utils/values'
import { preferencesValue } from './dentureDesign'

/** A clinic's preferences by number: the chosen option's id, or the id, ":" and a number. */
type Answers = Record<string, unknown>

interface Option {
  id?: string | number
  value?: unknown
}

/** The numbered form has whole numbers for keys; preferences were once saved in another form. */
export function isNumericKeys(answers: unknown, ignored = ['scanRod']): boolean {
  if (isEmpty(answers)) return false
  return Object.keys(answers as Answers).every((key) => ignored.includes(key) || /^\d+$/.test(key))
}

/** The id of the chosen option, without the number that may stand behind it. */
export function optionId(answer: unknown): string {
  return isEmpty(answer) ? '' : String(answer).split(':')[0]
}

function chosenOptions(answer: unknown): Option[] {
  try {
    const options: unknown = typeof answer === 'string' ? JSON.parse(answer) : answer
    return Array.isArray(options) ? options : []
  } catch {
    return []
  }
}

function firstOption(answer: unknown): string | undefined {
  const [option] = chosenOptions(answer)
  if (!option) return undefined
  return isEmpty(option.value) ? String(option.id) : `${option.id}:${option.value}`
}

/** Aligners: older questions whose first option was taken over, and the preference that it became. */
const KEPT: Record<number, number> = {
  1: 1,
  5: 7,
  6: 6,
  7: 8,
  8: 10,
  9: 11,
  10: 12,
  11: 13,
  13: 14,
  15: 17,
  16: 18,
  20: 20,
}

/** What a preference becomes, given the ids chosen in the older question and what it holds so far. */
type Merge = (ids: string[], held: string) => string | undefined

const only = (ids: string[], id: string) => ids.length === 1 && ids[0] === id

/** Aligners: older questions that were put together or asked anew. */
const MERGED: [question: number, key: number, merge: Merge][] = [
  [2, 3, ([id]) => ({ 0: '0', 1: '1', 2: '1' })[id]],
  [
    3,
    4,
    ([id], held) => {
      if (id === '0') return held ? '2' : '0'
      if (id === '1' && (!held || held === '1')) return '2'
    },
  ],
  [
    4,
    4,
    ([id], held) => {
      if (id === '0') return held ? '2' : '1'
      if (id === '1' && (!held || held === '0')) return '2'
    },
  ],
  [12, 16, ([id]) => (id === '0' ? '0' : undefined)],
  [12, 15, ([id], held) => (id === '1' && !held ? '0' : undefined)],
  [
    14,
    15,
    (ids) => {
      const others = ids.filter((id) => id !== '0')
      if (others.length > 1 || only(others, '1')) return '0'
      if (only(others, '2')) return '1'
    },
  ],
  [
    17,
    19,
    (ids, held) => {
      const others = ids.filter((id) => id !== '2')
      if (only(others, '0')) return { '': '0', 2: '0', 3: '1' }[held]
      if ((others.length > 1 || only(others, '1')) && !held) return '2'
    },
  ],
  [
    18,
    19,
    ([id], held) => {
      if (id === '0' && !held) return '2'
      if (id === '1') return { '': '3', 0: '1', 2: '3' }[held]
    },
  ],
]

/** Fills numbered answers from one older answer; without an outcome a preference stays as it is. */
function convertAligner(question: number, answer: unknown, put: (key: number, value: unknown) => void, held: Answers) {
  if (question in KEPT) put(KEPT[question], firstOption(answer))
  if (question === 21) put(23, answer)
  const ids = chosenOptions(answer).map(({ id }) => String(id))
  for (const [asked, key, merge] of MERGED) {
    if (asked === question) put(key, merge(ids, optionId(held[key])))
  }
}

/** Turns older answers into numbered ones. Kinds: 1 aligners, 2 fixed dentures, 7 appliances, 8 children. */
export function formatPrefer(kind: number, older: Answers): Answers {
  const result: Answers = {}
  const put = (key: number, value: unknown) => {
    if (value !== undefined) result[key] = value
  }
  for (const [key, answer] of Object.entries(older)) {
    const question = parseInt(key)
    if (isEmpty(answer) || Number.isNaN(question)) continue
    if (kind === 1) convertAligner(question, answer, put, result)
    else if (kind === 2 && question === 9) put(9, answer)
    else if (kind === 2 || kind === 8) put(question, firstOption(answer))
  }
  return result
}

/** The preferences that a crown's specification tells, in its order. */
const SPECIFIED = [2, 3, 5, 4, 10]

interface Preferences {
  content?: Answers
}

/** What a clinic prefers for its fixed dentures, by number. */
export const dentureAnswers = ({ content }: Preferences = {}): Answers =>
  isNumericKeys(content) ? content! : formatPrefer(2, content || {})

/** What a clinic prefers for its crowns, as a text. */
export function getSpecificationFormat(preferences?: Preferences): string {
  const answers = dentureAnswers(preferences)
  return SPECIFIED.map((key) => {
    const { label, options } = preferencesValue[key]!
    const text = options[Number(optionId(answers[key]) || NaN)]
    return text ? `${label}：${text}；` : ''
  }).join('')
}
