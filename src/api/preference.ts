import type { Id } from '@/utils/values'
import { tayuline } from './areas'

/** What the clinic prefers for one kind of case. The content goes by preference number or name, and may be missing. */
export interface Preference {
  id: Id
  orderType: number
  content?: Record<string, unknown>
}

export const preference = () => tayuline.getList<Preference>('/preference')

/** The content is sent as JSON text. */
export const preferenceedit = (data: { preferences: { id?: Id; orderType?: number; content: string }[] }) =>
  tayuline.post('/preference/edit', data)
