import { inject, onBeforeMount, onBeforeUnmount, watch } from 'vue'
import { showToast, usePage } from '@/host'
import { useKept } from '@/utils/kept'
import { Refused } from '@/utils/submit'
import { type ShownStep, type StepAnswers, frameKey } from './casePage'
import { useStepLoad } from './useStepLoad'

/** What a review lists of one step; an item may lead to another one. */
export interface MissingGroup {
  title: string
  step: string
  items: { text: string; step?: string }[]
}

interface StepForm<Typed> extends StepAnswers<Typed> {
  load: (typed?: Typed) => Promise<void>
  /** Only a review has this. */
  missing?: () => MissingGroup[]
}

/** Shows what is missing, and marks it until it is answered. */
function pointAt(part: HTMLElement): void {
  part.classList.add('wrong')
  part.scrollIntoView({ block: 'center', behavior: 'smooth' })
  for (const answered of ['input', 'click']) {
    part.addEventListener(answered, () => part.classList.remove('wrong'), { once: true })
  }
}

/** A step's side of a wizard, or the form of a page without one. */
export function useStep<Typed>(form: StepForm<Typed>) {
  const page = usePage()
  const frame = inject(frameKey, undefined)
  const own = frame?.page.step.value

  const { state, reload } = useStepLoad(() => form.load(left as Typed))
  const step: ShownStep = { ...form, state, reload }
  const left: unknown = frame
    ? frame.attach(step)
    : useKept('step', () => (state.value === 'ready' ? form.typed?.() : left))
  // `load` may use what is returned here.
  onBeforeMount(() => void reload())
  onBeforeUnmount(() => frame?.detach(step))

  const { missing } = form
  if (missing) {
    watch(
      () => (state.value === 'ready' ? missing() : undefined),
      (groups) =>
        groups &&
        frame?.judgeAll((name) =>
          groups.every((group) => !group.items.some((item) => [group.step, item.step].includes(name))),
        ),
    )
  }

  /** Says why a save is refused, and leads to the part that is named by `data-field`. */
  function refuse(text: string, at?: string): never {
    if (page.isShown()) showToast(text)
    page.find('.wrong')?.classList.remove('wrong')
    const part = at && page.find(`[data-field~="${at}"]`)
    if (part) pointAt(part)
    throw new Refused(text)
  }

  return {
    state,
    reload,
    /** Marks the step as complete or not, also when another one is shown by now. */
    judge: (complete: boolean, step = own) => frame?.judge(complete, step),
    refuse,
    page: frame?.page,
  }
}
