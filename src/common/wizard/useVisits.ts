import { type Ref, nextTick, watch } from 'vue'
import { usePage } from '@/host'
import { useDesignStore } from '@/store/design'
import { useKept } from '@/utils/kept'
import { isEmpty } from '@/utils/values'
import type { Leave, ShownStep } from './casePage'
import type { KnownRecords } from './useCaseRecords'
import type { OpenCase } from './useOpenCase'

/** What a step holds beyond what is saved. */
interface Visit {
  typed?: unknown
  /** The same as it was when the step had loaded, as text. */
  loaded?: string
  records?: KnownRecords
  /** The step was left without an attempt to save it. */
  isSkipped?: boolean
}

/** What would be lost with the page. */
interface Unsaved {
  orderId: string | null
  step: string
  visits: Record<string, Visit | undefined>
}

/** Photos are told apart one by one; all else that was typed is one whole. */
const OF_PHOTOS = ['imageList', 'imagePathId', 'waiting']
const withoutPhotos = (typed = 'null') =>
  JSON.stringify(JSON.parse(typed, (name, value) => (OF_PHOTOS.includes(name) ? undefined : value)))

/**
 * What the steps of a case hold beyond what is saved: it waits while others are shown, and when the page is thrown away.
 * `step` names the one that is shown; `isReview`: that one only shows what is saved.
 */
export function useVisits(openCase: OpenCase, step: Readonly<Ref<string | undefined>>, isReview: () => boolean) {
  const page = usePage()
  const { records } = openCase
  const design = useDesignStore()

  const kept: Unsaved | undefined = useKept(
    'page',
    (): Unsaved | undefined => {
      if (!step.value) return resumed
      return { orderId: openCase.orderId, step: step.value, visits: visitsNow() }
    },
    // However the user comes back to it: a page above that was thrown away leads home, not here. The stage is that of
    // the address, since some steps find out theirs only later.
    () => (isEmpty(openCase.orderId) ? undefined : { orderId: openCase.orderId, stageId: page.query.stageId || null }),
    // Another step than the one that was sent.
    () => hasTyped(),
  )
  const resumed = kept?.orderId === openCase.orderId ? kept : undefined
  let visits: Unsaved['visits'] = { ...resumed?.visits }

  // A new case begins on the same page.
  watch(
    () => openCase.orderId,
    (orderId) => isEmpty(orderId) && (visits = {}),
    { flush: 'sync' },
  )

  let shown: ShownStep | undefined
  /** The shown step as it was loaded; nothing where it holds more than that. */
  let loaded: string | undefined

  const isReady = () => shown?.state.value === 'ready'
  const typedText = () => JSON.stringify(shown?.typed?.())
  /** More than was loaded, or what a save without an answer may have stored meanwhile. */
  const isChanged = () => !loaded || typedText() !== loaded || records.areUnanswered()

  /** One that was only looked at is loaded anew. */
  const visitNow = (): Visit => ({
    typed: isChanged() ? shown!.typed?.() : undefined,
    loaded,
    records: records.known(),
  })

  /** A form that is not filled yet holds nothing. */
  const visitsNow = (): Unsaved['visits'] => (isReady() ? { ...visits, [step.value!]: visitNow() } : visits)
  const hasTyped = () => Object.values(visitsNow()).some((visit) => visit?.typed !== undefined)

  /** The upload page has brought something that no step has taken yet. */
  const isBrought = () => !isEmpty(design.tempCode)

  /** Who goes on with something typed or brought gets the versions with which he has begun it. */
  function beginRecords(visit?: Visit): void {
    if (isReview()) return records.begin(openCase.order)
    const goesOn = visit?.typed !== undefined || isBrought()
    const waiting = Object.entries(visits).flatMap(([name, other]) =>
      name !== step.value && other?.typed !== undefined ? (other.records ?? []) : [],
    )
    records.begin(openCase.order, goesOn ? visit?.records : undefined, waiting)
  }

  /** Notes the step as it has loaded. What the upload page has brought, or a later load adds, is saved nowhere. */
  function noteLoaded(form: ShownStep): void {
    const wasBrought = isBrought()
    loaded = undefined
    watch(form.state, async (state) => {
      if (state !== 'ready' || loaded || !form.typed) return
      await nextTick()
      const hasTaken = wasBrought && !isBrought()
      if (form === shown && !hasTaken) loaded = typedText()
    })
  }

  function attach(form: ShownStep): unknown {
    shown = form
    const visit = visits[step.value!]
    beginRecords(visit)
    if (visit?.typed === undefined) noteLoaded(form)
    else loaded = visit.loaded
    // While models or a design are added to it, the page may be thrown away, too.
    watch(form.state, (_, former) => former === 'ready' && (visits[step.value!] = visitNow()), { flush: 'sync' })
    return visit?.typed
  }

  return {
    /** The step on which the case was left. */
    lastStep: resumed?.step,
    shown: () => shown,
    /** Returns what was typed into the step before and is not saved. */
    attach,
    detach(form: ShownStep): void {
      if (shown === form) shown = undefined
    },
    /** The shown step holds what is saved nowhere. */
    isTouched: () => !isReview() && isReady() && isChanged(),
    /** More was changed there than photos. */
    hasAnswers: () => records.areUnanswered() || !loaded || withoutPhotos(typedText()) !== withoutPhotos(loaded),
    hasTyped,
    typedIn: (name: string) => visits[name]?.typed,
    /** The step was left without a save, and does not show yet what was typed there. */
    wasSkipped: (name: string) => (name !== step.value || !isReady()) && Boolean(visits[name]?.isSkipped),
    /** Before another step is shown. `isSkipped`: nobody has tried to save this one. */
    putAside(isSkipped: boolean): void {
      if (!step.value) return
      const visit = visitsNow()[step.value]
      visits[step.value] = visit?.typed === undefined ? undefined : { ...visit, isSkipped }
    },
    saved(name: string, form: ShownStep, leave: Leave): void {
      // The user may have left the page meanwhile.
      const isShown = form === shown
      const typed = isShown ? form.unsaved?.() : undefined
      visits[name] = isShown ? { typed, records: records.known() } : undefined
      // Who only reads a help document has not left the step, and may still lose what the save has left out.
      if (isShown && (leave !== 'move' || typed === undefined)) loaded = typedText()
    },
  }
}
