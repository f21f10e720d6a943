import type { DentureBrand } from '@/domain/records/brand'
import { imageSplit } from '@/utils/imageList'

/** A series of the partner brand, as it introduces itself. */
export interface SeriesCard {
  name: string
  picture?: string
  /** What is said of it, by place: 1 and 2 beside its name, 3 below it, 4 who makes it. */
  tips: Record<string, string | undefined>
  /** The kinds of crowns that it offers. */
  textures: string[]
}

function readTips(text = ''): SeriesCard['tips'] {
  const tips = text.split(';').map((tip) => tip.split(':'))
  return Object.fromEntries(tips.map(([place, ...words]) => [place.trim(), words.join(':').trim()]))
}

function seriesCard({ settings = [], seriesInt }: DentureBrand, name: string): SeriesCard {
  const { picture, seriesTips } = seriesInt?.[name] ?? {}
  const textures = settings.filter(({ series }) => series === name).flatMap(({ texture }) => texture || [])
  return { name, picture: imageSplit(picture, ';')[0], tips: readTips(seriesTips), textures: [...new Set(textures)] }
}

/** The series on offer in the order of the brand; of a saved case only its own. */
export function seriesCards(brand: DentureBrand, saved?: string): SeriesCard[] {
  const offered = (name: string) => brand.settings?.some(({ series, enable }) => enable && series === name)
  const names = saved ? [saved] : (brand.series ?? []).filter(offered)
  return names.map((name) => seriesCard(brand, name))
}
