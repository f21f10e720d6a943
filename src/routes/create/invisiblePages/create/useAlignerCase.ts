import { ref, shallowRef, useTemplateRef } from 'vue'
import {
  getCurrentPages,
  getStorage,
  onLoad,
  onShow,
  onUnload,
  removeStorage,
  setStorage,
  showToast,
  usePage,
} from '@/host'
import { imageSave, orderSubmit, saveBaseInfo, saveInfo } from '@/api/caseCreation'
import { orderBaseInfo } from '@/api/order'
import { getStages } from '@/api/stage'
import type { DiagnosisInfo } from '@/common/diagnosis/record'
import type { BasicFields } from '@/common/patient/usePatient'
import { type SeriesRecord, readSeries } from '@/common/series/seriesRecord'
import { forgetCase, goBackConfirmFun } from '@/common/wizard/leaveWizard'
import { useUnsaved } from '@/common/wizard/useUnsaved'
import { type SaveOutcome, type SaveTarget, type WizardStep, showSaving, useWizard } from '@/common/wizard/useWizard'
import { CREATE_URL } from '@/domain/order/orderRoutes'
import { setRecentUsedList } from '@/domain/order/recentUsed'
import type { ImageRecord } from '@/domain/records/image'
import type { OrderRecord } from '@/domain/records/order'
import { useAddressStore } from '@/store/address'
import { useDesignStore } from '@/store/design'
import { isEmpty } from '@/utils/values'
import { useCaseSeries } from './useCaseSeries'

const ORDER_TYPE = 1
/** Series of the child line that the aligner wizard cannot create. */
const CHILD_ONLY = ['个性定制', '定制硅胶']
const CHILD_LINE = 8

export const STEPS = ['系列选择', '基本信息', '诊断设计', '影像资料', '预览提交']

/** What each step offers to the page, beside its loading state. */
interface SeriesStep extends WizardStep {
  saveSeries: () => SeriesRecord | undefined
}
interface BaseInfoStep extends WizardStep {
  /** A patient has been entered. */
  entered: boolean
  saveBaseInfo: (check: boolean) => Promise<SeriesRecord | false>
}
interface DiagnosisStep extends WizardStep {
  saveDiagnostic: (check: boolean) => object | undefined
}
interface ImagesStep extends WizardStep {
  verifyFileFilling: (check: boolean) => Promise<{ orderId?: string | null } | false>
  getTempInfo: () => Promise<void>
}
interface ReviewStep extends WizardStep {
  submitReview: () => boolean
}

interface UnsavedSteps {
  basics?: BasicFields
  diagnosis?: DiagnosisInfo
  images?: ImageRecord
}

/** An aligner case from its series to its submission, or a saved one that is taken up again. */
export function useAlignerCase() {
  const page = usePage()
  const { navigateBack, redirectTo } = page
  const design = useDesignStore()
  const orderId = ref<string | null>(null)
  const stageId = ref<string | null>(null)
  const orderInfo = shallowRef<Partial<OrderRecord>>({})
  const urgentFlag = ref(false)
  const childRoute = ref(false)
  const { invisibleBrandList, series, isCycle, storeSeries, takeSeries, loadBrands, brandsKnown } = useCaseSeries()
  let stageType = Promise.resolve(1)
  let handoffToChild = false

  const seriesRef = useTemplateRef<SeriesStep>('seriesRef')
  const baseInfo = useTemplateRef<BaseInfoStep>('baseInfo')
  const diagnosticDesign = useTemplateRef<DiagnosisStep>('diagnosticDesign')
  const imageUploadRef = useTemplateRef<ImagesStep>('imageUploadRef')
  const review = useTemplateRef<ReviewStep>('review')
  const preferTips = useTemplateRef<{ getPreferenceData: () => Promise<void> }>('preferTips')

  function takeOrder(order: Partial<OrderRecord>): void {
    orderInfo.value = order
    takeSeries(order)
  }

  async function createBasicin(check: boolean): Promise<SaveOutcome> {
    const choosing = wizard.stepNum.value === 0
    const answers = choosing ? seriesRef.value?.saveSeries() : await baseInfo.value?.saveBaseInfo(check)
    if (!answers) return 'refused'
    await brandsKnown()
    const record = { ...answers, stageType: await knownStageType(), orderId: orderId.value }
    if (choosing) {
      storeSeries(record)
      if (childRoute.value && (CHILD_ONLY.includes(record.name ?? '') || record.orderType === CHILD_LINE)) {
        handBackToChild(record)
        return 'refused'
      }
      // The order is made with the patient, one step on.
      if (isEmpty(orderId.value)) return 'skipped'
    }
    showSaving()
    const { data } = await saveBaseInfo({ ...record, type: 1, orderType: ORDER_TYPE })
    orderId.value = typeof data === 'object' ? data.orderId : data
    setStorage('orderId', orderId.value)
    setRecentUsedList({ orderType: ORDER_TYPE, orderTypeName: '隐形正畸' })
    return 'saved'
  }

  function handBackToChild({ orderId: _, ...record }: SeriesRecord): void {
    handoffToChild = true
    storeSeries(record)
    setStorage('childStepNum', 1)
    removeStorage('orderId')
    // After a reload the child wizard no longer lies below.
    void (getCurrentPages().length > 1 ? navigateBack() : redirectTo(CREATE_URL[CHILD_LINE]))
  }

  /** Without an order there is nothing to save to: passing by is free, going on is not. */
  function withoutOrder(check: boolean, target: SaveTarget): SaveOutcome | undefined {
    if (!isEmpty(orderId.value)) return undefined
    if (!check && target !== undefined) return 'skipped'
    showToast('请先完善基本信息后进行保存')
    return 'refused'
  }

  async function saveDiagonstic(check: boolean, target: SaveTarget): Promise<SaveOutcome> {
    const missing = withoutOrder(check, target)
    if (missing) return missing
    const diagnosis = diagnosticDesign.value?.saveDiagnostic(check)
    if (!diagnosis) return 'refused'
    await saveInfo({
      batch: '',
      diagnosisInfo: JSON.stringify(diagnosis),
      orderId: orderId.value,
      stageId: stageId.value,
    })
    return 'saved'
  }

  async function saveImage(check: boolean, target: SaveTarget): Promise<SaveOutcome> {
    const missing = withoutOrder(check, target)
    if (missing) return missing
    const record = await imageUploadRef.value?.verifyFileFilling(check)
    if (!record) return 'refused'
    showSaving()
    await imageSave({ ...record })
    return 'saved'
  }

  async function submitOrderInfo(goOn: boolean): Promise<void> {
    const id = orderId.value
    if (!review.value?.loaded) await review.value?.reload()
    if (isEmpty(id) || !review.value?.submitReview()) return showToast('请先完善资料后再提交')
    await orderSubmit({ orderId: id, stageId: stageId.value, urgent: urgentFlag.value })
    // Whichever page loads first, it must not take up the case that has just gone.
    forgetCase()
    if (goOn) await redirectTo('/create/invisiblePages/create/create')
    else await redirectTo('/order/invisiblePages/detail/detail', { orderId: id, type: 'home' })
  }

  const wizard = useWizard({
    steps: STEPS,
    step: () => [seriesRef, baseInfo, diagnosticDesign, imageUploadRef, review][wizard.stepNum.value ?? 0].value,
    saves: { 0: createBasicin, 1: createBasicin, 2: saveDiagonstic, 3: saveImage },
    submit: submitOrderInfo,
    leave: () => goBackConfirmFun(page, childRoute.value),
    nothingToSave: () => wizard.stepNum.value === 4 || (isEmpty(orderId.value) && !baseInfo.value?.entered),
    park: () => removeStorage('series'),
  })

  const { unsaved, resume } = useUnsaved<UnsavedSteps>(orderId, wizard.stepNum)

  onLoad((query) => {
    orderId.value = (isEmpty(query.orderId) ? getStorage('orderId') : query.orderId) ?? null
    // What is stored may be another case's, and a saved one knows its own.
    if (isEmpty(orderId.value)) series.value = readSeries()
    stageId.value = isEmpty(query.stageId) ? null : query.stageId
    if (!isEmpty(query.code)) design.STATE_CHANGES({ tempCode: query.code })
    childRoute.value = query.parent === 'child'
    const first = childRoute.value ? 1 : Number(query.stepNum)
    void openAt(resume() ?? (STEPS[first] ? first : 0))
  })

  /** The later steps build on what the first two have read. */
  async function openAt(first: number): Promise<void> {
    let step = 0
    try {
      if (first > 1) {
        if (!isEmpty(orderId.value)) takeOrder((await orderBaseInfo({ orderId: orderId.value })).data)
        await brandsKnown()
      }
      step = first
    } finally {
      wizard.stepSaveChange(step)
    }
  }

  onShow(() => {
    // Another case, open above this one, has put its own there and taken it away.
    setStorage('orderId', orderId.value ?? undefined)
    storeSeries({ ...series.value })
    void loadBrands()
    stageType = loadStageType()
    void preferTips.value?.getPreferenceData()
    if (!isEmpty(design.tempCode)) void imageUploadRef.value?.getTempInfo()
  })

  /** 2 for an order that has gone on to further stages. */
  async function loadStageType(): Promise<number> {
    if (isEmpty(orderId.value)) return 1
    return (await getStages({ orderId: orderId.value })).data.length > 1 ? 2 : 1
  }

  function knownStageType(): Promise<number> {
    return stageType.catch(() => (stageType = loadStageType()))
  }

  onUnload(() => {
    removeStorage('orderId')
    if (!handoffToChild) {
      removeStorage('series')
      removeStorage('selBrandSeries')
    }
    useAddressStore().selectAddress({})
  })

  return {
    ...wizard,
    orderId,
    stageId,
    orderInfo,
    takeOrder,
    unsaved,
    urgentFlag,
    childRoute,
    invisibleBrandList,
    isCycle,
  }
}
