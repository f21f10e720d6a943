import { computed, shallowRef, watch } from 'vue'
import { setStorage } from '@/host'
import { brandList } from '@/api/caseCreation'
import { saveBrandRights } from '@/common/series/brandRights'
import { judgeInvisibleInChild } from '@/common/series/seriesKind'
import { type SeriesRecord, seriesName } from '@/common/series/seriesRecord'
import type { AlignerBrand } from '@/domain/records/brand'
import type { OrderRecord } from '@/domain/records/order'
import { isEmpty } from '@/utils/values'

const ALIGNERS = 1

/** The series of the open case. What it asks for and takes is told by its brand. */
export function useCaseSeries() {
  const invisibleBrandList = shallowRef<AlignerBrand[]>([])
  const series = shallowRef<SeriesRecord>({})

  function storeSeries(record: SeriesRecord): void {
    series.value = record
    setStorage('series', record)
  }

  /** A saved case brings its series along. */
  function takeSeries({ orderId, brandId, brandSerie }: Partial<OrderRecord>): void {
    if (isEmpty(brandId) || isEmpty(brandSerie)) return
    storeSeries({ orderId, brandId, brandSpec: JSON.stringify({ series: brandSerie }), stageType: 1, type: 1 })
  }

  async function loadBrands(): Promise<void> {
    invisibleBrandList.value = (await brandList({ orderType: ALIGNERS })).data
  }

  async function brandsKnown(): Promise<void> {
    if (!invisibleBrandList.value.length) await loadBrands()
  }

  watch([invisibleBrandList, series], ([brands, { brandId, ...record }]) => {
    if (brands.length && !isEmpty(brandId)) saveBrandRights(brands, [seriesName(record), brandId])
  })

  const isCycle = computed(() => {
    const { brandId } = series.value
    return judgeInvisibleInChild(invisibleBrandList.value, brandId, seriesName(series.value)) === 'CYCLE'
  })

  return { invisibleBrandList, series, isCycle, storeSeries, takeSeries, loadBrands, brandsKnown }
}
