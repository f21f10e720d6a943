import { computed, ref, shallowRef } from 'vue'
import { showModal, showToast } from '@/host'
import { type BracketModel, standardParams } from '@/api/bracket'
import type { OpenCase } from '@/common/wizard/useOpenCase'
import { useStep } from '@/common/wizard/useStep'
import { offeredStyles } from '@/domain/bracketGuide'
import { guidePrice } from '@/domain/bracketGuidePrice'
import type { BracketBrand, GuideStyle } from '@/domain/records/brand'
import type { DiagnosisRecord } from '@/domain/records/diagnosis'
import { useSubmit } from '@/utils/submit'
import { objIsEmpty } from '@/utils/values'
import {
  type GuideForm,
  type StoredModel,
  findGap,
  readForm,
  saysTheSame,
  serves,
  toStored,
  withJaws,
  withStatus,
  writeForm,
} from './guideForm'
import { missingDesign } from './missingData'
import { takeStage } from './takeStage'

/** The step "诊断设计": what is stored and offered, and what each tap does. */
export function useGuideForm(openCase: OpenCase) {
  const form = ref<GuideForm>(readForm({}))
  /** Numbers of the teeth that get the next status. */
  const selected = ref<string[]>([])

  const brand = computed(() => openCase.brand as BracketBrand | undefined)
  const series = computed(() => brand.value?.settings?.[openCase.series])
  const styles = computed(() => offeredStyles(series.value))

  const allModels = shallowRef<BracketModel[]>()
  const models = computed(() =>
    (allModels.value ?? []).filter((model) => serves(model, form.value.style)).map(toStored),
  )
  const choosingModel = ref(false)

  async function loadModels(): Promise<void> {
    if (!brand.value) return
    allModels.value = (await standardParams({ brandId: brand.value.id, isNotStandard: false })).data
  }

  const { state, reload, judge, refuse } = useStep({
    async load(typed?: GuideForm) {
      // Without the models all else can be filled in; they are asked for again when one is to be chosen.
      const [stored] = await Promise.all([openCase.readDiagnosis(), loadModels().catch(() => {})])
      const isNew = objIsEmpty(stored)
      form.value = typed ?? readForm(stored)

      const { style, model } = form.value
      // Until a design is stored, the series may have changed since the style was chosen.
      const isOffered = styles.value.some(({ attrType }) => attrType === style?.attrType)
      if (!style || (isNew && !isOffered)) setStyle(styles.value[0])
      // What was paid for stays as it is.
      else if (allModels.value && !openCase.paid) form.value.model = sameModel(style, model)

      if (isNew) return
      takeStage(openCase, stored.stageId)
      judge(!missingDesign(stored).length)
    },
    typed: () => form.value,
    answers(check): DiagnosisRecord {
      const gap = check && findGap(form.value)
      if (gap) return refuse(...gap)
      const record = writeForm(form.value)
      judge(!missingDesign(record).length)
      return record
    },
  })

  /** The same brackets, if there is a guide of this style for them. */
  function sameModel(style: GuideForm['style'], model?: StoredModel): StoredModel | undefined {
    const found = allModels.value?.find((one) => serves(one, style) && String(one.id) === String(model?.groupId))
    return found && toStored(found)
  }

  function setStyle(style?: GuideStyle): void {
    const { formType } = series.value ?? {}
    form.value.style = style && { formType, attrName: style.attrName, attrType: style.attrType, image: style.image }
    form.value.model = sameModel(form.value.style, form.value.model)
  }

  const { submit: chooseStyle } = useSubmit(async (style: GuideStyle) => {
    if (openCase.paid || style.attrType === form.value.style?.attrType) return
    const { model } = form.value
    if (model && !allModels.value) await loadModels()
    const losesModel = model && !sameModel(style, model)
    if (losesModel && !(await showModal({ title: '提示', content: '切换将清空已选托槽型号' }))) return
    setStyle(style)
  })

  async function chooseJaws(jaws: number): Promise<void> {
    selected.value = []
    const changed = withJaws(form.value, jaws)
    const losesNothing = saysTheSame(changed, form.value)
    const content = '切换将会重置【牙齿状态】【导板分段】部分已填写信息'
    if (losesNothing || (await showModal({ title: '提示', content }))) form.value = changed
  }

  const needJaws = () => form.value.jaws || refuse('请先选择计划矫治牙颌', 'jaws')

  const { submit: openModels } = useSubmit(async () => {
    needJaws()
    if (!allModels.value) await loadModels()
    choosingModel.value = true
  })

  function chooseModel(model: StoredModel): void {
    form.value.model = model
    choosingModel.value = false
  }

  /** Of these brackets and the guide. */
  function priceOf(model: StoredModel) {
    const { style, jaws } = form.value
    const design = { orderProperty: JSON.stringify(style), bracketInfo: JSON.stringify(model), corrDental: jaws }
    return guidePrice(design, brand.value?.standards)
  }

  function pickTooth(fdi: string): void {
    needJaws()
    const others = selected.value.filter((one) => one !== fdi)
    selected.value = others.length < selected.value.length ? others : [...others, fdi]
  }

  function markTeeth(status: string): void {
    if (!selected.value.length) return showToast('请先选中牙位')
    form.value.teeth = form.value.teeth.map((row) =>
      row.map((tooth) => (selected.value.includes(tooth.fdi) ? withStatus(tooth, status) : tooth)),
    )
    selected.value = []
  }

  return {
    state,
    reload,
    form,
    styles,
    chooseStyle,
    chooseJaws,
    models,
    choosingModel,
    openModels,
    chooseModel,
    priceOf,
    selected,
    pickTooth,
    markTeeth,
  }
}
