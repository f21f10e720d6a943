import { useTimeoutFn } from '@vueuse/core'
import { type Ref, ref } from 'vue'

const LONG_PRESS = 350
/** A finger that holds still may tremble by so many px. */
const TREMBLE = 5

interface Lifted {
  name: string
  /** Place of the floating copy in px, inside the root. */
  left: number
  top: number
  width: number
  height: number
}

/**
 * Drag and drop after a long press, for a finger or a mouse. Inside the root, what can be lifted carries its name in
 * `data-photo`, where it can be dropped in `data-drop`.
 */
export function usePhotoDrag(
  root: Readonly<Ref<HTMLElement | null>>,
  options: { canLift: (name: string) => boolean; drop: (name: string, target: string) => void },
) {
  const lifted = ref<Lifted>()
  let pressed: { x: number; y: number } | undefined
  let wasLifted = false
  const { start: hold, stop: letGo } = useTimeoutFn(lift, LONG_PRESS, { immediate: false })

  function forget(): void {
    letGo()
    pressed = undefined
    lifted.value = undefined
  }

  function press(event: PointerEvent): void {
    if (!event.isPrimary || event.button) return
    wasLifted = false
    forget()
    const tile = (event.target as Element).closest<HTMLElement>('[data-photo]')
    const name = tile?.dataset.photo
    if (!name || !options.canLift(name)) return
    pressed = { x: event.clientX, y: event.clientY }
    hold(tile, name, event.pointerId)
  }

  function lift(tile: HTMLElement, name: string, pointerId: number): void {
    const box = tile.getBoundingClientRect()
    const around = root.value!.getBoundingClientRect()
    wasLifted = true
    lifted.value = {
      name,
      left: box.left - around.left,
      top: box.top - around.top,
      width: box.width,
      height: box.height,
    }
    root.value!.setPointerCapture(pointerId)
  }

  function follow({ clientX, clientY }: PointerEvent): void {
    if (!pressed) return
    const copy = lifted.value
    if (!copy) {
      if (Math.max(Math.abs(clientX - pressed.x), Math.abs(clientY - pressed.y)) > TREMBLE) forget()
      return
    }
    const around = root.value!.getBoundingClientRect()
    copy.left = clientX - around.left - copy.width / 2
    copy.top = clientY - around.top - copy.height / 2
  }

  function release({ clientX, clientY }: PointerEvent): void {
    const name = lifted.value?.name
    forget()
    if (!name) return
    const below = root.value!.ownerDocument.elementFromPoint(clientX, clientY)
    const target = below?.closest<HTMLElement>('[data-drop]')
    if (target && root.value!.contains(target)) options.drop(name, target.dataset.drop!)
  }

  return {
    lifted,
    /** Listeners of the root. */
    listeners: {
      pointerdown: press,
      pointermove: follow,
      pointerup: release,
      pointercancel: forget,
      /** A page that scrolls under the finger would end the drag. */
      touchmove: (event: TouchEvent) => lifted.value && event.cancelable && event.preventDefault(),
      /** A long press also opens the browser's menu for pictures. */
      contextmenu: (event: Event) => (event.target as Element).closest('[data-photo]') && event.preventDefault(),
    },
    /** The tap that some browsers report at the end of a drag; for the capture phase. */
    swallowTap: (event: MouseEvent) => wasLifted && event.detail && event.stopPropagation(),
  }
}
