import { computed, shallowRef, watch } from 'vue'
import { buildAddress, onShow, usePage } from '@/host'
import { getOrderId } from '@/api/denture'
import { type Preference, preference } from '@/api/preference'
import { handlerDseignChange } from '@/common/denture/dentureProducts'
import { toPayment } from '@/common/wizard/submitted'
import { useCasePage } from '@/common/wizard/useCasePage'
import { useOpenCase } from '@/common/wizard/useOpenCase'
import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import { PRODUCTS, PRODUCT } from '@/domain/products'
import type { DentureBrand, ProductSetting } from '@/domain/records/brand'
import type { ImageRecord } from '@/domain/records/image'
import { isEmpty } from '@/utils/values'
import { useCaseMemory } from './useCaseMemory'

/** What the product step has to save. */
export interface ProductAnswers {
  images: ImageRecord
  /** A crown of the partner's brand makes the whole case one of that brand. */
  partnerCrown?: Pick<ProductSetting, 'series' | '_brandId'>
}

/** A fixed denture or implant crown from its first tooth to its payment, or a saved one that is taken up again. */
export function useDentureCase() {
  const host = usePage()
  const brandId = isEmpty(host.query.brandId) ? undefined : host.query.brandId
  const openCase = useOpenCase({
    orderType: PRODUCT.denture,
    newNumber: getOrderId,
    recent: () => ({ orderTypeName: isTayu.value ? '固定义齿' : PARTNER_BRAND, brandId }),
  })
  /** The case is of the laboratory's own line; one of the partner's begins with its series. */
  const isTayu = computed(
    () => !openCase.brands.some(({ id, brandName }) => String(id) === brandId && brandName === PARTNER_BRAND),
  )
  /** It was paid once: only its models can still be changed. */
  const isLocked = computed(() => !isEmpty(openCase.order.firstPayTime))

  const memory = useCaseMemory(openCase)

  /** What the clinic usually wants of its dentures. */
  const preferences = shallowRef<Partial<Preference>>({})

  async function readPreferences(): Promise<void> {
    const { data } = await preference()
    preferences.value = data.find(({ orderType }) => orderType === PRODUCT.denture) ?? {}
  }
  const preferencesRead = readPreferences()

  const page = useCasePage(openCase, {
    steps: () => [
      ...(isTayu.value ? [] : [{ name: 'series' as const, text: '系列选择', save: openCase.saveBase, quiet: true }]),
      { name: 'product', text: '产品信息', save: saveProducts },
      { name: 'models', text: '模型信息', save: openCase.saveImages },
      { name: 'basics', text: '基本信息', save: openCase.saveBase, quiet: true },
      { name: 'review', text: '预览提交' },
    ],
    async first() {
      await preferencesRead.catch(readPreferences)
      return isLocked.value ? 'models' : undefined
    },
    submitted: (answer) => toPayment(host, openCase, 'dentureTeeth', answer),
    again: buildAddress(PRODUCTS[PRODUCT.denture].wizard, { brandId }),
  })

  async function saveProducts({ images, partnerCrown }: ProductAnswers): Promise<void> {
    if (partnerCrown) await openCase.brandKnown({ brandId: partnerCrown._brandId, brandSerie: partnerCrown.series })
    await openCase.saveImages(images)
  }

  /** The product step chooses from what the store holds; a pick-up of models is asked for by the series. */
  function tellOffer(): void {
    const { brands, brand, series, order } = openCase
    if (!brand) return
    host.setStorage('moudelBrandSeries', series)
    handlerDseignChange({
      brands: brands as DentureBrand[],
      selBrand: brand as DentureBrand,
      selSeries: series,
      orderInfo: order,
      isTayu: isTayu.value,
    })
  }
  watch(() => [openCase.brand, openCase.series, openCase.order], tellOffer)

  onShow(() => {
    // Another case, open above this one, has put its own there.
    tellOffer()
    if (page.step.value) void readPreferences()
  })

  return { openCase, page, memory, isTayu, isLocked, preferences, readPreferences }
}
