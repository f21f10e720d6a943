import type { Article as ArticleText, ArticleRow } from '@/api/home'
import { defineArea } from '../area'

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
  }
}

export const articles = defineArea({
  seed: () => ({ articles: [], posters: [], liveRooms: [], follows: [] }),
})
