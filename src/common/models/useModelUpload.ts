import { computed, inject, reactive, ref, watch } from 'vue'
import { hideLoading, onShow, showLoading, showModal, usePage } from '@/host'
import { saveOrderTemp } from '@/api/caseCreation'
import type { Preference } from '@/api/preference'
import type { CaseImages } from '@/common/photos/useImageRecord'
import { frameKey } from '@/common/wizard/casePage'
import { tapKind } from '@/domain/models/chooseKind'
import { type Jaw, type ModelFlowKey, modelFlows } from '@/domain/models/flows'
import { type ScanRecord, MAILED, UPLOADED } from '@/domain/models/kinds'
import {
  type ModelAnswers,
  type ModelFault,
  type ModelRecord,
  askedModels,
  modelFault,
  modelRecord,
} from '@/domain/models/modelRecord'
import { type ModelSet, type SetKey, readModelSets } from '@/domain/models/modelSets'
import { readScanRod } from '@/domain/models/scanRod'
import { uploadParams } from '@/domain/models/uploadPage'
import type { ImageRecord, StoredFile } from '@/domain/records/image'
import { useDesignStore } from '@/store/design'
import { refuse, useSubmit } from '@/utils/submit'
import { isEmpty } from '@/utils/values'
import { openWebTool } from '@/utils/webTool'
import { useMailing } from './useMailing'

export interface ModelUploadProps {
  images: CaseImages
  orderType: ModelFlowKey
  /** Enclosures that may go along with mailed models. */
  postAttachOptions?: readonly { label: string }[]
  isQuickCreate?: boolean
  /** The jaws that the products need, where those decide which files must be there. */
  jaws?: readonly Jaw[]
  /** The flow takes models of the rebuilt jaw position too. */
  GMF?: boolean
  /** Those must be there. */
  hasGMF?: unknown
  /** Restart: the aligner steps worn now. */
  stepData?: { upStep?: number | null; downStep?: number | null }
  /** Restart: 1 the aligner fits, 2 it does not. */
  wearing?: number | null
  /** Implants: the brand of the scan rod is asked for. */
  hasScanRodBrand?: boolean
  /** The clinic's preferences for this kind of order. */
  preferenceData?: Partial<Preference>
  /** Try-in of an implant case. */
  implantFlag?: boolean
  /** Children: how the target bite is supplied. */
  modelCheckedTarget?: number
}

interface ModelView {
  /** Lets the user pick a scan from a platform. */
  askForScan: (kind: number, present: ScanRecord | null) => Promise<ScanRecord | undefined>
  bringIntoView: (card: ModelFault['at']) => void
}

const newSet = (): ModelSet => ({ kinds: [], scan: null, files: [] })

/** The answers of the model block, how they lean on each other, and what a case keeps of them. */
export function useModelUpload(props: ModelUploadProps, { askForScan, bringIntoView }: ModelView) {
  const page = usePage()
  const design = useDesignStore()
  const wizard = inject(frameKey, undefined)?.page
  const form = useMailing({
    orderId: () => props.images.openCase.orderId,
    orderType: () => modelFlows[props.orderType].orderType,
    mails: () => asked.value.mailing,
  })
  const answers: ModelAnswers = reactive({
    order: newSet(),
    GMF: newSet(),
    trueColor: [],
    modelRework: null,
    scanRod: { brand: '', custom: '' },
    mailing: form.mailing,
  })
  const modelCase = computed(() => ({
    flow: props.orderType,
    jaws: props.jaws,
    GMF: Boolean(props.GMF),
    hasGMF: Boolean(props.hasGMF),
    wearing: props.wearing ?? null,
    hasScanRodBrand: Boolean(props.hasScanRodBrand),
    implantFlag: Boolean(props.implantFlag),
  }))
  const asked = computed(() => askedModels(answers, modelCase.value))

  /** The brand that the clinic usually has. */
  const usualBrand = computed(() => String(props.preferenceData?.content?.scanRod ?? ''))
  watch(usualBrand, (brand) => (answers.scanRod.brand ||= brand), { immediate: true })

  const former = props.images.formerModels

  const tapped = (key: SetKey, kind: number) =>
    tapKind(answers[key], kind, {
      severalWays: key === 'order' && Boolean(modelFlows[props.orderType].severalWays),
      sent: form.mailing.expressStatus === '1' && !form.mailing.isCollect,
    })

  function choose(key: SetKey, choice: Partial<ModelSet>): void {
    const mailedBefore = asked.value.mailing
    Object.assign(answers[key], choice)
    if (!mailedBefore || !asked.value.mailing) form.reset()
  }

  function tap(key: SetKey, kind: number): void {
    const { next, ...choice } = tapped(key, kind)
    if (next === 'pick') return void pick(key, kind)
    if (next === 'back' && bringBack(key)) return
    if (!next) former[key] = []
    else if (!answers[key].kinds.includes(kind)) (former[key] ??= []).push({ tapped: kind, models: givenModels() })
    choose(key, choice)
    if (next === 'upload') void toModelUpload()
    if (next === 'mail' && form.mailing.expressStatus !== '1') void form.mergeCheck()
  }

  /** Chooses a platform with a scan of it; a list that is closed changes nothing. */
  async function pick(key: SetKey, kind: number): Promise<void> {
    const scan = await askForScan(kind, answers[key].scan)
    if (!scan) return
    const { kinds } = answers[key].kinds.includes(kind) ? answers[key] : tapped(key, kind)
    former[key] = []
    choose(key, { kinds, scan: { ...scan } })
  }

  function bringBack(key: SetKey): boolean {
    const models = former[key]?.pop()?.models
    if (!models) return false
    const sets = readModelSets({ ...models, imageInfoList: models.modelLists }, props.orderType)
    const { kinds, scan, files } = sets[key]
    choose(key, { kinds: kinds.length ? kinds : [UPLOADED], scan, ...(files.length && { files }) })
    if (key === 'order' && files.length) answers.trueColor = sets.trueColor
    if (kinds.includes(MAILED)) form.restore(models)
    return true
  }

  /** Who has left the upload page without a file has changed nothing. */
  function settleUpload(): void {
    for (const key of ['order', 'GMF'] as const) {
      if (former[key]?.at(-1)?.tapped !== UPLOADED) continue
      if (answers[key].files.length) former[key] = []
      else bringBack(key)
    }
  }
  // What the page brings is taken up by the step.
  onShow(() => isEmpty(design.tempCode) && settleUpload())

  async function removeFile(name: string): Promise<void> {
    if (!(await showModal({ title: '提示', content: '确认删除当前文件？' }))) return
    const others = (files: StoredFile[]) => files.filter(({ photoName }) => photoName !== name)
    answers.order.files = others(answers.order.files)
    answers.GMF.files = others(answers.GMF.files)
    answers.trueColor = others(answers.trueColor)
  }

  function setModelInfo(record: ImageRecord): void {
    const saved = readModelSets(record, props.orderType)
    for (const key of ['order', 'GMF'] as const) {
      // Who comes back from the upload page without a file has still chosen to upload.
      if (!saved[key].kinds.length && answers[key].kinds.includes(UPLOADED)) saved[key].kinds = [UPLOADED]
    }
    Object.assign(answers, saved, { modelRework: record.modelRework ?? answers.modelRework })
    Object.assign(answers.scanRod, readScanRod(record.produceRemark))
    form.restore(record)
    settleUpload()
  }

  /** What is chosen at the moment, fit to be saved or not. */
  const givenModels = (): ModelRecord => modelRecord(answers, modelCase.value, form.address.id)

  /** Where a refused save has found a fault. */
  const faulty = ref<ModelFault['at']>()
  watch([answers, () => form.address.id], () => (faulty.value = undefined), { deep: true })

  function getUploadData(check: boolean): ModelRecord {
    const fault = modelFault(answers, modelCase.value, form.address.id, check)
    if (!fault) return givenModels()
    faulty.value = fault.at
    bringIntoView(fault.at)
    refuse(fault.text)
  }

  /** Parks the step and opens the page on which model files are uploaded to it. */
  const { submit: toModelUpload } = useSubmit(async () => {
    const { images, orderType, GMF = false, modelCheckedTarget } = props
    const { orderId, stageId } = images.openCase
    try {
      if (isEmpty(orderId)) refuse('缺少订单id')
      showLoading('加载中...')
      const step = await images.whole()
      const { data: code } = await saveOrderTemp({ ...step, orderId })
      const stepNum = wizard?.index.value ?? 0
      const upload = { orderId, stageId, flow: orderType, stepNum, code, GMF, modelCheckedTarget, page }
      await openWebTool(page, 'modelUpload', uploadParams(upload, answers, step))
    } catch (error) {
      settleUpload()
      throw error
    } finally {
      hideLoading()
    }
  })

  props.images.holdModels({ setModelInfo, givenModels, getUploadData })

  return { answers, asked, form, usualBrand, faulty, tap, pick, removeFile, toModelUpload }
}
