import { computed, reactive, shallowRef } from 'vue'
import { toothColorConfig } from '@/api/denture'
import type { Preference } from '@/api/preference'
import type { OpenCase } from '@/common/wizard/useOpenCase'
import { chartOf } from '@/domain/denture/productStep/chartRows'
import { type DentureOffer, brandOf } from '@/domain/denture/productStep/offer'
import { markUpOf } from '@/domain/denture/productStep/prices'
import { type ProductStep, newProductStep } from '@/domain/denture/productStep/step'
import type { RowEdit } from '@/domain/denture/productStep/takeEdit'
import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import type { DentureBrand } from '@/domain/records/brand'
import { useDesignStore } from '@/store/design'
import { isEmpty } from '@/utils/values'

export type RowList = RowEdit['editDataKey']
export type RowChange = RowEdit['changeType']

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
      ...{ seriesSettings, implant, postCore, defaultProduct },
      ...{ selSeries: openCase.series, preferenceData, isTayu },
    }
  })

  /** It was saved as one of the partner's brand. */
  const isPartners = computed(() => given.openCase.order.brandName === PARTNER_BRAND)
  /** 1 crowns, 2 implants, 3 post-cores. In the own line the partner's brand has crowns alone. */
  const dentureType = computed(() =>
    given.isTayu && isPartners.value ? [1] : (given.openCase.brandExtra.dentureType ?? []),
  )

  // Each by itself, so that a typed word draws no tooth anew.
  const crowns = computed(() => step.value.tableData)
  const implants = computed(() => step.value.explantData)
  const postCores = computed(() => step.value.postCoreData)
  const chart = computed(() =>
    chartOf({ tableData: crowns.value, explantData: implants.value, postCoreData: postCores.value }),
  )
  const markUp = computed(() => markUpOf(step.value, offer.value))

  const isUnpaid = computed(() => !given.locked && !given.openCase.paid)

  /** Applies one of the rules of a product step. */
  function change(rule: (step: ProductStep, offer: DentureOffer) => ProductStep): void {
    step.value = rule(step.value, offer.value)
  }

  /** What the clinic usually takes, and how shades are sorted. Without them everything is chosen by hand. */
  async function readHabits(): Promise<void> {
    const { id } = brandOf(offer.value)
    await Promise.allSettled([
      isEmpty(id) || design.getDefaultProduct({ brandId: id, series: given.openCase.series }),
      toothColorConfig().then(({ data }) => design.STATE_CHANGES({ colorConfig: data })),
    ])
  }

  return reactive({
    ...{ step, offer, isPartners, dentureType, crowns, implants, postCores, chart, markUp, isUnpaid },
    change,
    set: (changes: Partial<ProductStep>) => change((before) => ({ ...before, ...changes })),
    /** Shades and designs may change after the payment, as long as nothing is made. */
    isOpen: (what: RowChange) => isUnpaid.value || (!given.locked && !COSTLY.includes(what)),
    readHabits,
  })
}
