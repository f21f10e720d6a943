import { computed, reactive, shallowRef } from 'vue'
import { onShow } from '@/host'
import type { Preference } from '@/api/preference'
import type { OpenCase } from '@/common/wizard/useOpenCase'
import { chartOf } from '@/domain/denture/productStep/chartRows'
import { type DentureOffer, brandOf } from '@/domain/denture/productStep/offer'
import { markUpOf } from '@/domain/denture/productStep/prices'
import { type ProductStep, newProductStep } from '@/domain/denture/productStep/step'
import type { EditedRow } from '@/domain/denture/productStep/takeEdit'
import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import type { DentureBrand } from '@/domain/records/brand'
import { useDesignStore } from '@/store/design'
import { isEmpty } from '@/utils/values'

export type RowList = EditedRow['editDataKey']
export type RowChange = EditedRow['changeType']

const COSTLY: RowChange[] = ['texture', 'implantType']

export type ProductForm = ReturnType<typeof useProductForm>

/** What is ordered so far, as the parts of the product step show and change it. */
export function useProductForm(given: {
  openCase: OpenCase
  isTayu: boolean
  locked: boolean
  preferences: Partial<Preference>
}) {
  const design = useDesignStore()
  const step = shallowRef(newProductStep())

  const offer = computed((): DentureOffer => {
    const { openCase, preferences: preferenceData, isTayu } = given
    const { seriesSettings, implant, postCore, defaultProduct } = design
    return {
      brand: (openCase.brand ?? {}) as Partial<DentureBrand>,
      brands: openCase.brands as DentureBrand[],
      seriesSettings,
      implant,
      postCore,
      defaultProduct,
      selSeries: openCase.series,
      preferenceData,
      isTayu,
    }
  })

  /** The partner's brand has crowns alone. */
  const isPartners = computed(() => given.openCase.brand?.brandName === PARTNER_BRAND)
  /** 1 crowns, 2 implants, 3 post-cores. */
  const dentureType = computed(() => (isPartners.value ? [1] : (given.openCase.brandExtra.dentureType ?? [])))

  // Each by itself, so that a typed word draws no tooth anew.
  const crowns = computed(() => step.value.tableData)
  const implants = computed(() => step.value.explantData)
  const postCores = computed(() => step.value.postCoreData)
  const chart = computed(() =>
    chartOf({ tableData: crowns.value, explantData: implants.value, postCoreData: postCores.value }),
  )
  const markUp = computed(() => markUpOf(step.value, offer.value))

  const isUnpaid = computed(() => !given.locked && !given.openCase.paid)
  /** A saved case has one brand, and takes no products of others. */
  const brandNote = computed(() => {
    const { brandName } = given.openCase.order
    return isUnpaid.value && !isEmpty(brandName) ? `该病例品牌为${brandName}，其他品牌的产品请新建病例` : ''
  })

  /** Applies one of the rules of a product step. */
  function change(rule: (step: ProductStep, offer: DentureOffer) => ProductStep): void {
    step.value = rule(step.value, offer.value)
  }

  void design.getColorConfig()

  /** Asks what the clinic usually takes. Without an answer new rows start empty. */
  async function readDefaults(): Promise<void> {
    const { id } = brandOf(offer.value)
    if (!isEmpty(id)) await design.getDefaultProduct({ brandId: id, series: given.openCase.series }).catch(() => {})
  }
  // Another case, open above this one, has asked for its own.
  onShow(() => void readDefaults())

  return reactive({
    step,
    offer,
    isPartners,
    dentureType,
    crowns,
    implants,
    postCores,
    chart,
    markUp,
    isUnpaid,
    brandNote,
    change,
    set: (changes: Partial<ProductStep>) => change((before) => ({ ...before, ...changes })),
    /** What costs money stays once it is paid; a locked case stays as it is. */
    isOpen: (what: RowChange) => isUnpaid.value || (!given.locked && !COSTLY.includes(what)),
    readDefaults,
  })
}
