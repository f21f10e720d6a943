import { type ShallowRef, computed, ref, shallowRef } from 'vue'
import { hideLoading, showModal, showToast, stopPullDownRefresh, usePage } from '@/host'
import { urgent } from '@/api/order'
import { modelSenddetail } from '@/api/patient'
import { confirmGoods } from '@/api/production'
import { type Progress, type ProgressEvent, type Stage, getStages, orderDetail } from '@/api/stage'
import { orderKindKey } from '@/domain/order/orderKinds'
import { CREATE_URL } from '@/domain/order/orderRoutes'
import { payOrder } from '@/domain/order/payOrder'
import { useLatest } from '@/utils/latest'
import { openPdfPreview } from '@/utils/phone/documents'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/values'

/** What a view of an order's progress brings along. */
export interface OrderView<Groups> {
  orderId: () => Id | undefined
  brandId?: () => Id | null | undefined
  /** Groups the events of the selected stage, newest first, as the view shows them. */
  adaptation?: (events: ProgressEvent[], progress: Progress) => Groups
  /** Another stage was selected; its events follow. */
  getstage?: (stageId: Id) => void
  handlestagechange?: (stage: Stage, events: ProgressEvent[]) => void
  /** The order itself has changed. */
  refreshinfo?: () => void
}

interface PayRequest {
  orderType: number
  programId?: Id
  orderPayId?: Id
  /** The clinic buys from the laboratory's second brand. */
  tayuvon?: boolean
}

/** The current state comes first. */
function newestFirst({ states, status, batch, createTime, remark, existNoPay }: Progress): ProgressEvent[] {
  const current = { batch, createTime, remark, existNoPay, status } as ProgressEvent
  return (status ? [...(states ?? []), current] : [...(states ?? [])]).reverse()
}

/** The stages of an order, the progress of the selected one, and what can be done there. */
export function useOrder<Groups = unknown>(view: OrderView<Groups>) {
  const page = usePage()
  const { navigateTo } = page
  const stages = shallowRef<Stage[]>([])
  const stageSel = shallowRef<Stage>()
  const detail = shallowRef<Progress>()
  /** Empty while a stage loads, so that no view mixes two stages. */
  const detailList: ShallowRef<Groups | undefined> = shallowRef()
  const openCollapse = ref<(string | number)[]>([])

  const progress = useLatest(
    (stage: Stage) => orderDetail({ orderId: view.orderId(), stageId: stage.id }),
    ({ data }, stage) => {
      const events = newestFirst(data)
      detail.value = data
      view.handlestagechange?.(stage, events)
      detailList.value = view.adaptation?.(events, data)
    },
  )

  async function getOrderProgress(): Promise<void> {
    detailList.value = undefined
    if (stageSel.value) await progress.ask(stageSel.value)
  }

  async function changeStage(stage: Stage): Promise<void> {
    stageSel.value = stage
    view.getstage?.(stage.id)
    await getOrderProgress()
  }

  const stageList = useLatest(
    (orderId: Id) => getStages({ orderId }),
    ({ data }) => {
      stages.value = [...(data ?? [])].reverse()
      if (stages.value.length) void changeStage(stages.value[0])
    },
  )

  async function getOrderStages(): Promise<void> {
    const orderId = view.orderId()
    if (orderId) return stageList.ask(orderId)
    stopPullDownRefresh()
    hideLoading()
  }

  function refreshDetailInfo(): Promise<void> {
    view.refreshinfo?.()
    return getOrderProgress()
  }

  const { submit: goPay } = useSubmit(async ({ orderType, programId, orderPayId = '', tayuvon }: PayRequest) => {
    const kind = orderKindKey(orderType)
    const orderId = view.orderId()
    if (kind && orderId)
      await payOrder(page, { orderId, orderType: kind, programId, payInfoId: orderPayId }, { tayuvon })
  })

  const { submit: updateOrderUrgent } = useSubmit(async () => {
    await urgent({ orderId: view.orderId()! })
    showToast('催单成功，已加急进行处理')
  })

  const { submit: handleConfirmGoods } = useSubmit(async ({ remark }: ProgressEvent) => {
    if (!(await showModal({ content: '确认已收货', confirmColor: '#90D12E' }))) return
    await confirmGoods({ produceId: remark.produceId! })
    showToast('确认收货成功')
    await refreshDetailInfo()
  })

  const { submit: viewExpress } = useSubmit(async (expressNo: string) => {
    const { data } = await modelSenddetail(expressNo)
    if (!data?.length) return showToast('暂无物流信息')
    await navigateTo('/components/logistics/logistics', { expressNo })
  })

  /** Opens the page that edits the order in the selected stage. */
  function editOrder(orderType: number): Promise<void> {
    const { id, name = '' } = stageSel.value ?? {}
    const query = { orderId: view.orderId(), stageId: id }
    if (orderType === 2 && name.includes('返工')) {
      return navigateTo('/create/dentureTeeth/overAgain', { ...query, isReworkStage: true })
    }
    if (orderType === 8 && name.includes('重启')) return navigateTo('/create/childCorrect/restartCreate', query)
    return navigateTo(CREATE_URL[orderType], { ...query, brandId: view.brandId?.() ?? '' })
  }

  return {
    stages,
    stageSel,
    detail,
    detailList,
    openCollapse,
    loading: computed(() => stageList.loading.value || progress.loading.value),
    getOrderStages,
    getOrderProgress,
    changeStage,
    refreshDetailInfo,
    goPay,
    updateOrderUrgent,
    handleConfirmGoods,
    viewExpress,
    editOrder,
    toDetailInfo: (orderType: number) =>
      navigateTo('/order/detail/detailInfo', {
        detailType: 'dataDetail',
        orderId: view.orderId(),
        stageId: stageSel.value?.id,
        orderType,
      }),
    viewReworkForm: (dataId: Id, orderType: number) =>
      navigateTo('/order/detail/reworkConfirm', { dataId, isFromDetail: true, orderType }),
    checkSec: (document: string) =>
      openPdfPreview(page, document, `order/detail/index?orderId=${view.orderId()}&type=home`),
    openCollapseFun(name: string | number) {
      if (!openCollapse.value.includes(name)) openCollapse.value.push(name)
    },
    closeCollapseFun(name: string | number) {
      openCollapse.value = openCollapse.value.filter((open) => open !== name)
    },
  }
}
