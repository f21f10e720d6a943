import { nextTick, reactive, ref } from 'vue'
import { hideLoading, hideToast, showLoading, showModal, showToast, usePage } from '@/host'
import { RequestFailed } from '@/api/requst'
import { useDesignStore } from '@/store/design'

export interface StepItem {
  text: string
  /** 0 not judged yet, 1 complete, 2 incomplete. */
  status: 0 | 1 | 2
}

/** Where a save leads: the index of a step, out of the wizard, or (undefined) to the staging box. */
export type SaveTarget = number | 'back' | undefined

/** "skipped": there was nothing to save; "refused": the step stays, and the user knows why. */
export type SaveOutcome = 'saved' | 'skipped' | 'refused'

/** What the wizard asks of the step that is shown. */
export interface WizardStep {
  /** Whether the stored data stands in the form. Until then nothing may be saved over it. */
  loaded: boolean
  reload: () => Promise<void>
}

export type FooterAction = 'temporaryStorage' | 'previousStep' | 'nextStep' | 'continuePlaceOrder' | 'submitOrderInfo'

interface WizardOptions {
  steps: string[]
  /** The component of the step that is shown. */
  step: () => WizardStep | null | undefined
  /**
   * The save operation of each step that can be edited, by its index. `check` asks for complete data.
   */
  saves: Record<number, (check: boolean, target: SaveTarget) => Promise<SaveOutcome>>
  /** Sends the case off; the flag asks for a new one afterwards. */
  submit: (goOn: boolean) => Promise<void>
  /** Leaves the wizard. */
  leave: () => void
  /** Whether "back" has nothing to save. */
  nothingToSave: () => boolean
  /** Runs before the wizard gives way to the staging box. */
  park?: () => void
}

/** Each answer takes the mask away, so a save of several requests shows it before each. */
export const showSaving = () => showLoading('保存中，请稍后...')

/**
 * The page's side of every case wizard: which step is shown, how complete each one is, and how a step is saved
 * when it is left. Only one save or submission runs at a time.
 */
export function useWizard(options: WizardOptions) {
  const design = useDesignStore()
  const page = usePage()
  const stepNum = ref<number>()
  const stepList = reactive<StepItem[]>(options.steps.map((text) => ({ text, status: 0 })))
  const busy = ref(false)

  async function once(action: () => Promise<void>): Promise<void> {
    if (busy.value || stepNum.value === undefined) return
    busy.value = true
    hideToast()
    showSaving()
    try {
      await action()
    } catch (error) {
      // One lost request is passed over in silence; a lost save must not be.
      if (error instanceof RequestFailed && error.cause) showToast('网络请求失败，请先检测网络！')
      throw error
    } finally {
      busy.value = false
      hideLoading()
    }
  }

  function stepStatusChange(index: number, complete: boolean): void {
    stepList[index].status = complete ? 1 : 2
  }

  function stepSaveChange(target: number): void {
    design.STATE_CHANGES({ isOvfllow: false })
    stepNum.value = target
    void nextTick(() => page.scrollTo(0))
  }

  async function leaveStep(check: boolean, target: SaveTarget): Promise<void> {
    const save = options.saves[stepNum.value!]
    if (!save) return arrive(true, target)
    const step = options.step()
    if (step && !step.loaded) {
      // The form does not hold the stored data yet, so saving it would wipe that out.
      if (!check && target !== undefined) return arrive(true, target)
      await step.reload()
    }
    const outcome = await save(check, target)
    if (outcome !== 'refused') await arrive(check || outcome === 'skipped', target)
  }

  /** Goes where the user wanted to go. */
  async function arrive(quiet: boolean, target: SaveTarget): Promise<void> {
    if (target === undefined) {
      showToast('暂存成功')
      options.park?.()
      await page.redirectTo('/components/stagingbox/stagingbox')
    } else if (target === 'back') {
      options.leave()
    } else {
      if (!quiet) showToast('已为您自动暂存')
      stepSaveChange(target)
    }
  }

  const stepChange = (target: number) => once(() => leaveStep(false, target))

  const actions: Record<FooterAction, () => Promise<void>> = {
    nextStep: () => once(() => leaveStep(true, stepNum.value! + 1)),
    previousStep: () => stepChange(stepNum.value! - 1),
    temporaryStorage: () => once(() => leaveStep(false, undefined)),
    continuePlaceOrder: () => once(() => options.submit(true)),
    submitOrderInfo: () => once(() => options.submit(false)),
  }

  async function goBack(): Promise<void> {
    if (busy.value) return
    if (options.nothingToSave()) return options.leave()
    const save = await showModal({
      title: '提示',
      content: '未保存的更改将会丢失，是否确认保存？',
      cancelText: '不保存',
      confirmText: '保存',
      confirmColor: '#90D12E',
    })
    if (save) await once(() => leaveStep(false, 'back'))
    else options.leave()
  }

  return {
    stepNum,
    stepList,
    busy,
    stepStatusChange,
    stepChange,
    stepSaveChange,
    actionChange: (action: FooterAction) => actions[action](),
    goBack,
  }
}
