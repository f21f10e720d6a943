import type { Article as ArticleText, ArticleRow, DemoCase } from '@/api/home'
import { defineArea } from '../area'
import { sampleDemoCases } from '../samples/demoCases'

export type Article = ArticleRow & ArticleText

export interface Poster {
  id: number
  name: string
  image: string
  tag: string
}

export interface LiveRoom {
  id: number
  anchorId: number
  title: string
  startTime: string
}

export interface Follow {
  userId: string
  anchorId: number
}

declare module '../area' {
  interface State {
    articles: Article[]
    posters: Poster[]
    liveRooms: LiveRoom[]
    follows: Follow[]
    /** Shown to every account; their plans open in the 3D viewer without belonging to a clinic. */
    demoCases: DemoCase[]
  }
}

export const articles = defineArea({
  seed: (backend) => ({
    ...{ articles: [], posters: [], liveRooms: [], follows: [] },
    demoCases: sampleDemoCases(backend),
  }),

  handlers: {
    'GET /tayuline-api/order/demo': ({ state }) => state.demoCases,
  },
})
