import { inject, onBeforeMount, onBeforeUnmount, watch } from 'vue'
import { showToast, usePage } from '@/host'
import { useKept } from '@/utils/kept'
import { Refused } from '@/utils/submit'
import { type Awaitable, type Leave, type ShownStep, type Submission, frameKey } from './casePage'
import { useStepLoad } from './useStepLoad'

/** What a review lists of one step; an item may lead to another one. */
export interface MissingGroup {
  title: string
  step: string
  items: { text: string; step?: string }[]
}

interface StepForm<Typed> {
  load: (typed?: Typed) => Promise<void>
  /** What the user has entered; it is kept through a reload, and while other steps are shown. */
  typed?: () => Typed
  /** What of it the last save has left out. */
  unsaved?: () => Typed | undefined
  /** What to save; null for nothing. `check`: refuse where something is missing. */
  answers?: (check: boolean, leave: Leave) => Awaitable<object | null>
  /** Whether leaving the wizard would lose something. Without it that is so once the order exists. */
  entered?: () => boolean
  /** Only a review has this. */
  missing?: () => MissingGroup[]
  /** Only a review has this: what is sent off with the case, or undefined while the case is incomplete. */
  submission?: () => Awaitable<Submission | undefined>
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
