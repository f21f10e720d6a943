import { isSending } from './pages'

/**
 * The tap under way reaches nothing any more. It is for taps that leave a field whose text is corrected at that
 * moment: the user sees the correction before anything is done with it.
 */
export function stopTap(): void {
  // It may end without a click.
  const ends = ['click', 'pointerdown', 'keydown']
  function end(event: Event): void {
    for (const type of ends) window.removeEventListener(type, end, { capture: true })
    if (event.type !== 'click') return
    event.preventDefault()
    event.stopPropagation()
  }
  for (const type of ends) window.addEventListener(type, end, { capture: true })
}

/** So near, in px, comes the second tap of a double tap. */
const REACH = 24
/** So long, in ms, the place of a tap is watched, and how often. What it has sent or opened may take longer. */
const WATCHED = 3000
const LOOK_EVERY = 100
/** So long, in ms, what has come up there takes no tap. */
const NEW = 500
/** In px. A finger that moves farther drags or scrolls. */
const TREMBLE = 10

const LAYERS = '.page-layer, [role="dialog"], [role="alertdialog"]'
const ROLES = ['button', 'tab', 'radio', 'checkbox', 'switch', 'option', 'menuitem']
const CONTROLS = ['button', 'a', 'label', 'input', 'textarea', ...ROLES.map((role) => `[role="${role}"]`)].join()

const WHEEL = '.van-picker'

const isLoading = () => Boolean(document.querySelector('.page-layer:not([inert]) .van-skeleton'))

interface Point {
  x: number
  y: number
}

const distance = (one: Point, other: Point) => Math.hypot(one.x - other.x, one.y - other.y)

/** What a tap would reach, as its user knows it. */
interface Sight {
  element: Element | null
  layer: Element | null
  control: Element | null
  /** Words and pictures of the control, of its entry in a list, and the step of a wizard. */
  signs: string
}

const isLike = (one: Element, other: Element | null) =>
  other?.tagName === one.tagName && other.classList[0] === one.classList[0]

/** The entry of a list in which a control stands. */
function entryOf(control: Element): Element | undefined {
  for (let one = control.parentElement; one && !one.matches(LAYERS); one = one.parentElement) {
    if (isLike(one, one.previousElementSibling) || isLike(one, one.nextElementSibling)) return one
  }
}

function sightAt({ x, y }: Point): Sight {
  const element = document.elementFromPoint(x, y)
  const layer = element?.closest(LAYERS) ?? null
  const control = element?.closest(CONTROLS) ?? null
  if (!control) return { element, layer, control, signs: '' }
  const entry = entryOf(control)
  const words = [control, entry, layer?.querySelector('[aria-current="step"]')].map((one) => one?.textContent)
  const pictures = [...(entry ?? control).querySelectorAll('img')].map(({ src }) => src)
  const states = ['aria-label', 'aria-expanded'].map((name) => control.getAttribute(name))
  const isOpenMenu = Boolean(control.querySelector('.van-dropdown-menu__title--down'))
  // It waits, too, for what has to be read first.
  const isDisabled = control.matches(':disabled')
  return { element, layer, control, signs: [...states, isOpenMenu, isDisabled, ...words, ...pictures].join('\n') }
}

/** Counts, prices and seconds run on. */
const withoutDigits = (signs: string) => signs.replace(/[\d.,:]/g, '')

/** Also what was only drawn anew, or has ended its work. */
function isSame(one: Sight, other: Sight): boolean {
  if (one.layer !== other.layer) return false
  if (one.control === other.control) return withoutDigits(one.signs) === withoutDigits(other.signs)
  return Boolean(one.control && other.control) && one.signs === other.signs
}

/**
 * People tap twice, or once more because nothing seemed to happen. What has only just come up under the finger takes
 * no such tap, since nobody has read it yet. What was there before answers at once, and so does all beside it.
 */
export function guardTaps(): void {
  let place: Point | undefined
  let tapped: Sight
  let sight: Sight
  let newUntil = 0
  let looking: ReturnType<typeof setInterval>
  /** How a tap began that reaches nothing. */
  let held: Event[] | undefined
  let start: Point
  let isDown = false

  function look(): void {
    const now = sightAt(place!)
    // While a page slides in, only the phone under it takes taps.
    const hasSlidIn = sight.element?.matches('.phone')
    if (isSame(tapped, now)) newUntil = 0
    else if (!hasSlidIn && !isSame(sight, now)) newUntil = performance.now() + NEW
    sight = now
  }

  function leave(): void {
    clearInterval(looking)
    place = undefined
  }

  function watch(point: Point): void {
    leave()
    place = point
    tapped = sight = sightAt(place)
    newUntil = 0
    // From the first look on, which a busy phone may take late.
    let end: number | undefined
    looking = setInterval(() => {
      if (end === undefined || isSending() || isLoading()) end = performance.now() + WATCHED
      if (performance.now() < end) look()
      else leave()
    }, LOOK_EVERY)
  }

  /** A busy phone hears of the finger late. */
  function isNew({ timeStamp }: Event): boolean {
    look()
    return timeStamp < newUntil
  }

  /** A neighbour of what was tapped, such as the next tooth, has stood there all the time. A wheel is turned tap by tap. */
  function isMeant(target: Element): boolean {
    if (target.closest(WHEEL)) return sight.layer === tapped.layer
    return sight.control === tapped.control && target.closest(CONTROLS) !== sight.control
  }

  function began(event: PointerEvent): void {
    if (!event.isTrusted || !event.isPrimary || event.button) return
    start = { x: event.clientX, y: event.clientY }
    isDown = true
    const isSecond = place && distance(start, place) < REACH
    held = isSecond && isNew(event) && !isMeant(event.target as Element) ? [] : undefined
    if (!held) watch(start)
  }

  /** Whoever drags or scrolls means what is there now, so it gets the beginning too. */
  function moved(event: PointerEvent): void {
    if (!event.isTrusted || !event.isPrimary || !isDown) return
    const isStill = distance(start, { x: event.clientX, y: event.clientY }) < TREMBLE
    if (event.type === 'pointermove' && isStill) return
    isDown = false
    leave()
    const beginning = held ?? []
    held = undefined
    for (const one of beginning) one.target!.dispatchEvent(one)
  }

  function hold(event: Event): void {
    if (!held || !event.isTrusted) return
    event.stopPropagation()
    if (['pointerdown', 'touchstart'].includes(event.type)) held.push(event)
  }

  function clicked(event: MouseEvent): void {
    // The keyboard's has no detail.
    if (!event.isTrusted || !event.detail || !isDown) return
    isDown = false
    // It may also have come up between the finger's coming and going.
    const isOther = place && isNew(event) && event.target === sight.element && sight.control !== tapped.control
    if (!held && !isOther) return
    held = undefined
    event.preventDefault()
    event.stopPropagation()
  }

  const first = { capture: true, passive: true }
  window.addEventListener('pointerdown', began, first)
  for (const type of ['pointermove', 'pointercancel'] as const) window.addEventListener(type, moved, first)
  for (const type of ['pointerdown', 'pointermove', 'pointerup', 'touchstart', 'touchmove', 'touchend']) {
    window.addEventListener(type, hold, first)
  }
  window.addEventListener('click', clicked, { capture: true })
  // Whoever has typed since means the next tap, also on a button that has waited for the text.
  window.addEventListener('beforeinput', leave, first)
}
