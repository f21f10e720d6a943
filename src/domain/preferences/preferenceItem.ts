import type { Id } from '@/utils/values'

export interface PreferenceOption {
  id: Id
  preLabel: string
  /** An icon's classes. */
  icon?: string
  /** A picture that shows what the option means. */
  img?: string
  /** HTML, shown while the option is chosen. */
  prompt?: string
  /** The option asks for a value; this stands in its field until there is one. */
  placeholder?: string
  type?: 'number' | 'textarea'
  min?: number
  max?: number
  /** Stands behind the field. */
  sufLabel?: string
  /** Width of the field in px. */
  therebe?: number
}

interface Question {
  /** Where the answer is kept; it says nothing of the place on the page. */
  key: number
  label: string
  /** HTML that explains the choice. */
  illustrate?: string
  image?: string
  /** What every option but the last brings with it. */
  labelTip?: string
}

export type PreferenceItem = Question &
  ({ mode: 'radio'; option: PreferenceOption[] } | { mode: 'textarea'; placeholder: string })
