import { computed, nextTick, provide, ref, shallowRef, watch } from 'vue'
import { dropTyped, hideLoading, hideToast, onBackPress, showLoading, showToast, usePage } from '@/host'
import { orderSubmit } from '@/api/caseCreation'
import type { Answer } from '@/api/requst'
import { leavingKey } from '@/common/photos/useLeaveQuestion'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { forgetNewCase, forgetSentCase } from '@/utils/kept'
import { PATIENCE, Refused, useSubmit } from '@/utils/submit'
import { isEmpty } from '@/utils/values'
import { askToSave } from './askToSave'
import { type Awaitable, type CasePage, type Leave, type StepRow, type Submission, frameKey } from './casePage'
import { goBackConfirmFun } from './leaveWizard'
import { sendData, sentElsewhere } from './sendCase'
import type { OpenCase } from './useOpenCase'
import { useStepLoad } from './useStepLoad'
import { useStepMarks } from './useStepMarks'
import { useVisits } from './useVisits'

interface Wizard<Name extends string> {
  steps: () => StepRow<Name>[]
  /** Loads what the steps need once the case is known; may name the step to begin with. */
  first?: () => Awaitable<Name | undefined>
  submit?: (extra: Submission) => Promise<Answer>
  /** Leads on once the laboratory has the case. */
  submitted: (answer: Answer) => unknown
  /** Address for "继续创建病例"; without it there is no such button. */
  again?: string
  leave?: () => unknown
  /** The same after "保存". */
  leaveSaved?: () => unknown
  /** The way back asks nothing. */
  leavesUnasked?: boolean
  /** Among which drafts a saved one stands: 2 further stages, 4 ends of treatments; else new cases. */
  draftType?: 2 | 4
}

/** 'led on': the save has done by itself what comes next. */
type Outcome = 'saved' | 'unsaved' | 'led on'

/** These make the order; all other steps need one to be saved to. */
const BEFORE_ORDER = ['series', 'basics']

/**
 * What every wizard's page does: it shows one step at a time, saves it when it is left, and sends the case off.
 * One save, submission or move runs at a time.
 */
export function useCasePage<Name extends string>(openCase: OpenCase, wizard: Wizard<Name>): CasePage<Name> {
  const page = usePage()
  const rows = computed(wizard.steps)
  const step = shallowRef<Name>()
  /** Chosen in the header while the case is still on its way. */
  const chosen = shallowRef<Name>()
  const placeOf = (name?: string) => rows.value.findIndex((row) => row.name === name)
  const rowOf = (name?: string): StepRow<Name> | undefined => rows.value[placeOf(name)]
  const index = computed(() => placeOf(step.value ?? chosen.value))
  const { lastStep, shown, isTouched, hasAnswers, hasTyped, typedIn, wasSkipped, putAside, saved, attach, detach } =
    useVisits(openCase, step, () => !rowOf(step.value)?.save)

  const { marks, judge, forget } = useStepMarks(rows, step)

  // A new case begins on the same page.
  watch(
    () => openCase.orderId,
    (orderId) => isEmpty(orderId) && forget(),
    { flush: 'sync' },
  )

  /** The step was only looked at, and all that it shows is saved: another phone may have gone on with it. */
  function isIdle(): boolean {
    const { order, brand, series } = openCase
    const hasChosen = String(brand?.id) !== String(order.brandId) || series !== order.brandSerie
    if (isEmpty(order.orderId) || (BEFORE_ORDER.includes(step.value!) && hasChosen)) return false
    // The user stands there as the doctor of a case that names none.
    if (step.value === 'basics' && isEmpty(order.doctorName)) return false
    return shown()?.state.value === 'ready' && !isTouched() && openCase.records.areStored()
  }

  /** Whoever leaves now is asked what becomes of it. */
  const asks = () =>
    !busy.value &&
    !wizard.leavesUnasked &&
    // A draft that goes on elsewhere finds nothing there that has waited here.
    ((isTouched() && (shown()?.entered?.() ?? !isEmpty(openCase.orderId))) ||
      Boolean(wizard.leaveSaved && skippedStep()))

  const tell = (text: string) => page.isShown() && showToast(text)

  let savingSince = 0
  const { busy, submit: once } = useSubmit(async (action: () => Promise<unknown>) => {
    if (!step.value) return
    hideToast()
    savingSince = Date.now()
    showLoading('保存中，请稍后...')
    await action().finally(hideLoading)
  })
  /** The laboratory gets the case. Nobody has to wait for that: the try is noted. */
  const isSubmitting = ref(false)
  /** What is being saved ends first. */
  const isHeld = () => busy.value && !isSubmitting.value && Date.now() - savingSince < PATIENCE

  function open(name: Name): void {
    step.value = name
    void nextTick(() => page.scrollTo(0))
  }

  /** A later stage is with the laboratory already, so whatever is changed there must be complete. */
  const mustBeComplete = (leave: Leave) =>
    leave === 'next' || (openCase.orderType !== PRODUCT.aligner && !isEmpty(openCase.stageId))

  async function save(leave: Leave, check = mustBeComplete(leave)): Promise<Outcome> {
    const row = rows.value[index.value]
    const form = shown()
    if (!row?.save || !form || (leave === 'move' && isIdle())) return 'unsaved'
    if (isEmpty(openCase.orderId) && !BEFORE_ORDER.includes(row.name)) {
      await openCase.ready()
      if (isEmpty(openCase.orderId)) {
        if (leave === 'move') return 'unsaved'
        tell(openCase.orderType === PRODUCT.aligner ? '请先完善基本信息后进行保存' : '请先完善基础资料并进行保存')
        throw new Refused()
      }
    }
    if (form.state.value !== 'ready') {
      // The form does not hold the stored data yet, so saving it would wipe that out. What was typed before waits for it.
      if ((leave === 'move' || leave === 'back') && typedIn(row.name) === undefined) return 'unsaved'
      await form.reload()
      await nextTick()
    }
    const answers = await form.answers?.(check, leave)
    if (!answers) return 'unsaved'
    openCase.records.nameStep({ text: row.text, isTouched: hasAnswers() })
    const hasLedOn = (await row.save(answers as never, leave)) === false
    saved(row.name, form, leave)
    return hasLedOn ? 'led on' : 'saved'
  }

  /** A step that was left without a save and holds what no form shows yet. */
  const skippedStep = () => rows.value.find((row) => row.save && wasSkipped(row.name))

  const leaveWizard = () => (wizard.leave ? wizard.leave() : goBackConfirmFun(page))

  async function leaveStep(leave: 'next' | 'move', target?: Name): Promise<void> {
    const from = step.value
    const isQuiet = rows.value[index.value]?.quiet
    const outcome = await save(leave)
    if (outcome === 'led on') return
    if (outcome === 'unsaved') putAside(false)
    const next = target ?? rows.value[placeOf(from) + 1].name
    // A review shows what is saved.
    const isReview = !rowOf(next)?.save
    const skipped = isReview ? skippedStep() : undefined
    open(skipped?.name ?? next)
    if (skipped) tell(`请先确认${skipped.text}`)
    else if (outcome === 'saved' && leave === 'move' && !isQuiet) tell('已为您自动暂存')
  }

  async function move(name: Name): Promise<void> {
    if (step.value) await once(() => leaveStep('move', name))
    else chosen.value = name
  }

  /** What has been typed waits; a case that was only looked at begins with its first step again. */
  const dropSaved = () => hasTyped() || dropTyped()

  /** Another step may hold what could not be saved: it is found there when the case is opened again. */
  async function saveAndClose(how: 'park' | 'back', close: () => unknown): Promise<void> {
    let outcome: Outcome | undefined
    await once(async () => void (outcome = await save(how)))
    if (!outcome || outcome === 'led on' || !page.isShown()) return
    const skipped = wizard.leaveSaved ? skippedStep() : undefined
    if (skipped) {
      if (outcome === 'unsaved') putAside(false)
      open(skipped.name)
      return void tell(`请先确认${skipped.text}`)
    }
    await page.goBack(() => {
      dropSaved()
      return close()
    })
  }

  const park = () =>
    saveAndClose('park', () => {
      tell('暂存成功')
      // It stands among the cases, not the drafts.
      if (openCase.order.status === STATUS.dataRefused) return leaveWizard()
      return page.redirectTo('/components/stagingbox/stagingbox', { type: wizard.draftType })
    })

  async function askAndLeave(leave: () => unknown): Promise<void> {
    if (await askToSave()) await saveAndClose('back', wizard.leaveSaved ?? leaveWizard)
    else await leave()
  }

  async function goBack(): Promise<unknown> {
    if (isHeld()) return
    if (asks()) return askAndLeave(leaveWizard)
    dropSaved()
    return leaveWizard()
  }

  // The phone's key asks the same, and then closes the page.
  onBackPress(() => {
    if (isHeld()) return true
    if (!asks()) return void dropSaved()
    void askAndLeave(page.navigateBack)
    return true
  })

  function submitOrder({ urgent = false, equityPackageId }: Submission): Promise<Answer> {
    return orderSubmit({ orderId: openCase.orderId!, stageId: openCase.stageId, urgent, equityPackageId })
  }

  async function leadOn(answer: Answer, again?: string): Promise<void> {
    if (!again) await wizard.submitted(answer)
    // Only now, since this page notes its case once more as the payment covers it.
    forgetSentCase(openCase.orderId!)
    // Who has left may be typing the next case already.
    if (!again || !page.isShown()) return
    forgetNewCase()
    await page.redirectTo(again)
  }

  async function submit(again?: string): Promise<void> {
    if (shown()?.state.value !== 'ready') await shown()?.reload()
    const extra = await shown()?.submission?.()
    if (!extra || isEmpty(openCase.orderId)) return void tell('请先完善资料后再提交')
    // As the address names it: some pages find out theirs only later.
    const { stageId } = page.query
    if (await openCase.records.haveChanged()) {
      const answer = await sentElsewhere(openCase, stageId)
      if (answer) {
        tell('同事已提交该病例')
        return leadOn(answer)
      }
      await openCase.refresh()
      openCase.records.begin(openCase.order)
      await shown()?.reload()
      // Also to who has left: it was not sent.
      return void showToast('病例内容已更新，请确认后再提交')
    }
    showLoading('正在提交...', { block: false })
    isSubmitting.value = true
    // Everything else has been saved.
    const sent = sendData(openCase, { stageId, wish: extra, send: () => (wizard.submit ?? submitOrder)(extra) })
    await leadOn(await sent.finally(() => (isSubmitting.value = false)), again)
  }

  /** An index without a step counts as none. */
  const stepAt = (index: unknown): Name | undefined => (isEmpty(index) ? undefined : rows.value[Number(index)]?.name)

  const { state, reload } = useStepLoad(async () => {
    await openCase.ready()
    const named = await wizard.first?.()
    const { step: wanted } = page.query
    // Without a step of their own, models are asked for beside the photos, and both beside the product.
    const places = wanted === 'models' ? ['models', 'images', 'product'] : [wanted, wanted && 'product']
    const asked = places.map(rowOf).find(Boolean)?.name ?? stepAt(page.query.stepNum)
    const last = rowOf(lastStep)?.name
    // What is not saved there yet would be missing in the review.
    const unsaved = last && typedIn(last) !== undefined ? last : undefined
    open(unsaved ?? chosen.value ?? last ?? named ?? asked ?? rows.value[0].name)
  })
  void reload()
  // Who has tapped on meanwhile gets there all the same.
  watch(state, () => chosen.value && chosen.value !== step.value && void move(chosen.value), { flush: 'post' })

  const casePage: CasePage<Name> = {
    state,
    reload,
    step,
    index,
    marks,
    busy,
    goBack,
    temporaryStorage: park,
    previousStep: () => move(rows.value[index.value - 1].name),
    nextStep: () => once(() => leaveStep('next')),
    ...(wizard.again && { continuePlaceOrder: () => once(() => submit(wizard.again)) }),
    submitOrderInfo: () => once(() => submit()),
    move,
    show(name) {
      putAside(true)
      open(name)
    },
    keep: () => once(() => save('move', false)),
    typedIn,
  }

  provide(leavingKey, {
    content: () =>
      // A case that is no draft yet can't be opened again.
      isEmpty(openCase.order.orderId)
        ? '照片仍在上传，现在离开将不会保存'
        : '照片仍在上传，离开后将在下次打开该病例时继续上传',
  })
  provide(frameKey, {
    page: casePage,
    attach,
    detach,
    judge,
    judgeAll(isComplete) {
      for (const row of rows.value) if (row.save) judge(isComplete(row.name), row.name)
    },
  })

  return casePage
}
