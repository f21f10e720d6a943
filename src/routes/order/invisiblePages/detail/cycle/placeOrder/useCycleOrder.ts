import { computed, reactive, shallowRef, watch } from 'vue'
import { showToast } from '@/host'
import { type CyclePlacement, type CycleProductionOrder, type CycleTreatment, cyclePlaceOrder } from '@/api/fullCycle'
import { getRubberTrayColor } from '@/api/trayColor'
import { addressOf, useDeliveryAddress } from '@/common/address/useDeliveryAddress'
import type { OpenCase } from '@/common/wizard/useOpenCase'
import { useRequest } from '@/common/wizard/useRequest'
import { type ChosenColor, trayColors } from '@/domain/applianceCatalogue'
import { rebuildInOrder } from '@/domain/diagnosis/jawRebuild'
import { isOfModels } from '@/domain/models/modelSets'
import { PRODUCT } from '@/domain/products'
import type { ApplianceLine, ChildProduct } from '@/domain/records/diagnosis'
import type { ImageRecord } from '@/domain/records/image'
import { useRootStore } from '@/store/root'
import { useUserStore } from '@/store/user'
import { type Id, isEmpty } from '@/utils/values'
import { findPlacement } from './findPlacement'
import { isRefused, refusedProducts, sendAgain } from './refusedOrder'
import { countOf, mostOf, treatmentOffers } from './treatmentOffer'

/** The next production of a full-cycle case: its treatment, and what that one takes. */
export function useCycleOrder(openCase: OpenCase) {
  const root = useRootStore()
  const content = shallowRef<CycleTreatment[]>([])
  const placement = shallowRef<CyclePlacement>({})
  const colors = shallowRef<ChosenColor[]>([])

  const answers = reactive({
    /** Its order type. */
    selectedTreat: undefined as number | undefined,
    /** All that the case includes. What is ordered is checked, or has a number. */
    applianceProduct: [] as ApplianceLine[],
    childProduct: [] as ChildProduct[],
    produceAddressId: undefined as Id | undefined,
  })

  const offers = computed(() => treatmentOffers(content.value, placement.value, root.orderTypeText))
  /** None while it cannot be ordered. */
  const treatment = computed(() => {
    const offer = offers.value.find(({ orderType }) => orderType === answers.selectedTreat)
    return offer?.isOff ? undefined : content.value.find(({ orderType }) => orderType === offer?.orderType)
  })
  const kind = computed(() => treatment.value?.orderType)
  const takesRecords = computed(() => kind.value === PRODUCT.aligner || kind.value === PRODUCT.appliance)
  const takesAddress = computed(() => kind.value === PRODUCT.appliance || kind.value === PRODUCT.child)

  const address = useDeliveryAddress({
    backType: 'placeOrder',
    usual: (addresses) => addressOf(addresses, answers.produceAddressId),
    isAsked: () => takesAddress.value,
  })
  watch(
    () => address.id,
    (id) => {
      if (!isEmpty(id)) answers.produceAddressId = id
    },
  )

  const appliances = computed(() => answers.applianceProduct.filter(({ checked }) => checked))
  const childProducts = computed(() => answers.childProduct.filter(({ num }) => num))
  const uncoloured = computed(() =>
    appliances.value.find(({ colorEnable, rubberTrayColor }) => colorEnable && isEmpty(rubberTrayColor?.name)),
  )
  const mostOfChild = (product: ChildProduct) => mostOf(product, answers.childProduct, treatment.value?.surplus)

  const refuseMore = () => showToast('不可超出剩余可制作数量')

  function toggleAppliance(line: ApplianceLine): void {
    const { surplus = Infinity } = treatment.value ?? {}
    if (!line.checked && appliances.value.length >= surplus) refuseMore()
    else line.checked = !line.checked
  }

  function toggleChild(product: ChildProduct): void {
    if (!product.num && !mostOfChild(product)) refuseMore()
    else product.num = product.num ? 0 : 1
  }

  const rebuild = computed(() => rebuildInOrder(placement.value.guideMandible))

  async function load(): Promise<void> {
    if (content.value.length) return
    const [found, { data }, refused] = await Promise.all([
      findPlacement(openCase.orderId!),
      getRubberTrayColor(),
      refusedProducts(openCase),
      // The treatments are told apart by its names.
      useUserStore().needAccount(),
      // Most treatments are sent somewhere: nobody shall miss an address that is still on its way.
      address.load(),
    ])
    const { productInfo = [] } = found.placement
    const entriesOf = (type: number) => productInfo.filter(({ orderType }) => orderType.includes(String(type)))
    answers.applianceProduct = entriesOf(PRODUCT.appliance).flatMap(({ applianceProduct = [] }) => applianceProduct)
    answers.childProduct = entriesOf(PRODUCT.child).flatMap(({ childProduct = [] }) =>
      childProduct.map((product) => ({ ...product, num: refused.find(({ id }) => id === product.id)?.num ?? 0 })),
    )
    placement.value = found.placement
    colors.value = trayColors([{ trayColor: data }])
    // What was refused may be ordered again.
    content.value = found.content.map((one) =>
      one.orderType === PRODUCT.child && one.surplus !== undefined
        ? { ...one, surplus: one.surplus + countOf(refused) }
        : one,
    )
  }

  function orderOf({ imageInfoList = [], stageId: _, ...models }: ImageRecord): CycleProductionOrder {
    const order = { ...treatment.value!, orderId: openCase.orderId!, applianceProduct: [], childProduct: [] }
    const { produceAddressId } = answers
    if (kind.value === PRODUCT.child) return { ...order, childProduct: childProducts.value, produceAddressId }
    const records = {
      ...models,
      ...order,
      hasImage: null,
      imageInfoList: imageInfoList.filter((file) => !isOfModels(file)),
      modelLists: imageInfoList.filter(isOfModels),
    }
    if (kind.value === PRODUCT.aligner) return { ...records, tayuBuckle: 1 }
    const applianceProduct = appliances.value.map(({ checked: _, ...line }) => line)
    return { ...records, applianceProduct, programReview: 1, produceAddressId }
  }

  const request = useRequest(openCase, answers, {
    load,
    isCorrection: isRefused(openCase),
    stored: isRefused(openCase)
      ? ({ addressId }) => ({ selectedTreat: PRODUCT.child, produceAddressId: addressId })
      : undefined,
    needed() {
      const [isAppliance, isChild] = [kind.value === PRODUCT.appliance, kind.value === PRODUCT.child]
      const color = `请选择${uncoloured.value?.name}产品胶托颜色`
      const choice = offers.value.some(({ isOff }) => !isOff) ? '请选择治疗倾向' : '当前没有可下单的治疗'
      return [
        { isGiven: Boolean(treatment.value), text: choice, at: 'treatment' },
        { isGiven: !takesAddress.value || !isEmpty(address.id), text: '请选择收货地址', at: 'address' },
        { isGiven: !isAppliance || appliances.value.length > 0, text: '请选择矫治器产品', at: 'products' },
        { isGiven: !isAppliance || !uncoloured.value, text: color, at: 'products' },
        { isGiven: !isChild || childProducts.value.length > 0, text: '请选择商品', at: 'products' },
      ]
    },
    // The next treatment may be ordered at once; what was refused is corrected once.
    isFinal: isRefused(openCase),
    settle: () => address.settle(address.id),
    send: (records) =>
      isRefused(openCase)
        ? sendAgain(openCase, childProducts.value, { ...records, addressId: answers.produceAddressId })
        : cyclePlaceOrder(orderOf(records)),
  })

  return {
    answers,
    offers,
    kind,
    takesRecords,
    takesAddress,
    address,
    colors,
    rebuild,
    request,
    toggleAppliance,
    toggleChild,
    mostOfChild,
  }
}
