import { computed, ref, shallowRef } from 'vue'
import { getStorage, onLoad } from '@/host'
import { brandList } from '@/api/caseCreation'
import { useStartCase } from '@/common/caseEntry/startCase'
import { PRODUCT } from '@/domain/products'
import type { Brand } from '@/domain/records/brand'
import { useLatest } from '@/utils/latest'
import { guideMedia } from './guideMedia'
import { guideSeries } from './guideSeries'

/** The brands of one kind of case, and the way from a series into its wizard. */
export function useQuickGuide() {
  const orderType = ref<number>()
  const brandId = ref<string>()
  const brands = shallowRef<Brand[]>()
  const selBrand = shallowRef<Brand>()
  const selSeries = ref('')

  const seriesList = computed(() =>
    selBrand.value ? guideSeries(selBrand.value, orderType.value!, Boolean(brandId.value)) : [],
  )
  const series = computed(() => seriesList.value.find((one) => one.series === selSeries.value))
  const mediaList = computed(() => guideMedia(orderType.value, selBrand.value, series.value))

  /** A product card has named what it shows. */
  const wanted = getStorage('quickSeries')

  function chooseBrand(brand: Brand): void {
    selBrand.value = brand
    const named = seriesList.value.find((one) => one.series === String(wanted?.series))
    selSeries.value = (named ?? seriesList.value[0])?.series ?? ''
  }

  const { loading, ask: load } = useLatest(
    () => brandList({ orderType: orderType.value!, brandId: brandId.value }),
    ({ data }) => {
      brands.value = data
      const first = data.find(({ id }) => String(id) === String(wanted?.brandId)) ?? data[0]
      if (first) chooseBrand(first)
    },
  )

  onLoad((query) => {
    if (!query.orderType) return
    orderType.value = Number(query.orderType)
    brandId.value = query.brandId
    void load()
  })

  const startCase = useStartCase()

  function toCreate(createType: 'common' | 'quick'): Promise<void> {
    const kind = { orderType: orderType.value!, brandId: brandId.value }
    const choice = selBrand.value &&
      series.value && {
        brand: selBrand.value.id,
        series: selSeries.value,
        quickCreateLQG: selSeries.value.includes('岚栖阁'),
      }
    return startCase(kind, kind.orderType === PRODUCT.denture ? { createType } : {}, choice)
  }

  return { orderType, brands, selBrand, seriesList, series, selSeries, mediaList, loading, load, chooseBrand, toCreate }
}
