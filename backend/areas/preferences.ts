import type { OrderType } from '@/domain/products'
import { defineArea, refuse } from '../area'

export interface Preference {
  id: number
  clinicId: string
  orderType: OrderType
  content: Record<string, unknown>
}

declare module '../area' {
  interface State {
    preferences: Preference[]
  }
}

function parse(text: unknown): Preference['content'] {
  try {
    const content: unknown = typeof text === 'string' ? JSON.parse(text) : text
    if (content && typeof content === 'object' && !Array.isArray(content)) return content as Preference['content']
  } catch {
    // Refused below.
  }
  refuse('偏好设置格式错误')
}

export const preferences = defineArea({
  seed: () => ({ preferences: [] }),

  handlers: {
    'GET /tayuline-api/preference': ({ state, clinic }) =>
      state.preferences
        .filter(({ clinicId }) => clinicId === clinic.clinicId)
        .map(({ clinicId: _, ...shown }) => shown),

    // One entry for each kind of case; the first save makes it.
    'POST /tayuline-api/preference/edit': ({ backend, state, clinic, body }) => {
      for (const sent of body.preferences ?? []) {
        const content = parse(sent.content)
        const own = state.preferences.filter(({ clinicId }) => clinicId === clinic.clinicId)
        const entry = own.find(({ id, orderType }) =>
          sent.id ? id === Number(sent.id) : orderType === Number(sent.orderType),
        )
        if (entry) entry.content = content
        else if (sent.id || !sent.orderType) refuse('偏好设置不存在')
        else
          state.preferences.push({
            id: backend.newId(),
            clinicId: clinic.clinicId,
            orderType: Number(sent.orderType) as OrderType,
            content,
          })
      }
      return null
    },
  },
})
