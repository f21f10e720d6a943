import { shallowRef, watch } from 'vue'
import { onShow, usePage } from '@/host'
import type { BaseInfo } from '@/api/caseCreation'
import { getOrderId } from '@/api/denture'
import { type LabProductDetail, getBrandProduct, getList } from '@/api/labProduct'
import { type Preference, preference } from '@/api/preference'
import { toPayment } from '@/common/wizard/submitted'
import { useCasePage } from '@/common/wizard/useCasePage'
import { useOpenCase } from '@/common/wizard/useOpenCase'
import { asShown } from '@/domain/denture/processingOrder/asShown'
import { rowFor } from '@/domain/denture/processingOrder/newRows'
import { OUTSIDE_SERIES, seriesOf } from '@/domain/denture/processingOrder/series'
import { PRODUCT } from '@/domain/products'
import type { BrandProducts } from '@/domain/records/brand'
import type { ImageRecord } from '@/domain/records/image'
import { useDesignStore } from '@/store/design'
import { isEmpty } from '@/utils/values'

/** What the product step has to save. */
export interface ProductAnswers {
  images: ImageRecord
  /** The products decide to which series the order belongs. */
  series: string
}

/** What the patient step has to save. */
export interface PatientAnswers {
  base: Partial<BaseInfo>
  images: ImageRecord
}

/** An order of single products of one brand, which the dentist has found in the laboratory's catalogue. */
export function useProcessingCase({ brandId, detailType, detailId }: LabProductDetail) {
  const host = usePage()
  const design = useDesignStore()
  const openCase = useOpenCase({ orderType: PRODUCT.denture, newNumber: getOrderId })

  const offer = shallowRef<BrandProducts>({ brandId })
  /** What the clinic usually wants of its dentures. */
  const preferences = shallowRef<Partial<Preference>>({})

  async function readOffer(): Promise<void> {
    const [{ data }, shown] = await Promise.all([
      getBrandProduct(brandId, PRODUCT.denture),
      // Pictures and labels only.
      getList().catch(() => ({ data: [] })),
    ])
    offer.value = asShown(data, shown.data)
  }

  async function readPreferences(): Promise<void> {
    const { data } = await preference()
    preferences.value = data.find(({ orderType }) => orderType === PRODUCT.denture) ?? {}
  }
  const preferencesRead = readPreferences()

  const page = useCasePage(openCase, {
    steps: () => [
      { name: 'product', text: '产品信息', save: saveProducts, quiet: true },
      { name: 'patient', text: '患者信息', save: savePatient, quiet: true },
      { name: 'review', text: '预览提交' },
    ],
    async first() {
      await Promise.all([readOffer(), preferencesRead.catch(readPreferences)])
      const [series] = seriesOf(rowFor(offer.value, Number(detailType), detailId, ''))
      if (isEmpty(openCase.order.brandId)) openCase.chooseSeries(brandId, series)
      return isEmpty(design.tempCode) ? undefined : 'patient'
    },
    submitted: (answer) => toPayment(host, openCase, 'dentureTeeth', answer),
    // What is saved on the way out is found among the drafts.
    leaveSaved: () => host.redirectTo('/components/stagingbox/stagingbox'),
  })

  async function saveProducts({ images, series }: ProductAnswers) {
    await openCase.brandKnown({ brandId, brandSerie: series })
    // A post-core may be made for several series, of which a crown that joins it later settles one.
    if (openCase.series !== series) await openCase.saveBase({ brandSerie: series })
    await openCase.saveImages(images)
  }

  async function savePatient({ base, images }: PatientAnswers) {
    await openCase.saveBase(base)
    await openCase.saveImages(images)
  }

  /** Their models go to other addresses. */
  function tellSeries(): void {
    const { series } = openCase
    if (OUTSIDE_SERIES.includes(series)) host.setStorage('moudelBrandSeries', series)
  }
  watch(() => openCase.series, tellSeries)

  onShow(() => {
    tellSeries()
    if (page.step.value) void readPreferences()
  })

  return { openCase, page, offer, preferences, readPreferences }
}
