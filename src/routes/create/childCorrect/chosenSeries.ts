import type { OpenCase } from '@/common/wizard/useOpenCase'
import type { ChildBrand } from '@/domain/records/brand'
import type { OrderRecord } from '@/domain/records/order'
import { type SeriesCard, childSeriesCards } from '@/domain/series/childSeriesCards'

type Stored = Pick<Partial<OrderRecord>, 'brandId' | 'brandSerie'>

/** Cases are saved with the id of their series; they may come back with its name. */
export const isSeries = ({ brandId, name, id }: SeriesCard, stored: Stored): boolean =>
  brandId === Number(stored.brandId) && [name, String(id)].includes(stored.brandSerie ?? '')

export const offeredSeries = ({ brands }: OpenCase): SeriesCard[] => childSeriesCards(brands as ChildBrand[])

export const chosenSeries = (openCase: OpenCase): SeriesCard | undefined =>
  offeredSeries(openCase).find((card) => isSeries(card, { brandId: openCase.brand?.id, brandSerie: openCase.series }))
