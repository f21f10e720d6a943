interface Point {
  x: number
  y: number
}

/** In px. A finger between two teeth must not waver between them, and no tooth is narrower. */
const TREMBLE = 8

const distance = (one: Point, other: Point) => Math.hypot(one.x - other.x, one.y - other.y)

const toothAt = (element: Element | null) => element?.closest<HTMLElement>('[data-mark="selected"]')?.dataset.tooth

/**
 * A finger taps teeth, or sweeps across them: each one that it reaches counts as a tap. Coming back to a tooth, it
 * undoes the last one too.
 */
export function useToothSlide(touch: (tooth: string) => void) {
  let crossed: string[] = []
  let finger: Point
  /** Where the finger came upon the last tooth. */
  let entry: Point

  function reach(tooth: string | undefined, point: Point): void {
    const last = crossed.at(-1)
    if (!tooth || tooth === last) return
    if (last && crossed.includes(tooth)) {
      touch(last)
      crossed = []
    }
    touch(tooth)
    crossed.push(tooth)
    entry = point
  }

  return {
    /** Listeners of the root. */
    listeners: {
      pointerdown({ isPrimary, button, target, clientX: x, clientY: y }: PointerEvent) {
        if (!isPrimary || button) return
        crossed = []
        finger = { x, y }
        reach(toothAt(target as Element), finger)
      },
      pointermove({ isPrimary, buttons, currentTarget, clientX, clientY }: PointerEvent) {
        if (!isPrimary || !buttons || !crossed.length) return
        const page = (currentTarget as Element).ownerDocument
        const [from, to] = [finger, { x: clientX, y: clientY }]
        // A quick finger is reported far apart.
        const steps = Math.ceil(distance(from, to) / TREMBLE)
        for (let step = 1; step <= steps; step++) {
          const point = { x: from.x + ((to.x - from.x) * step) / steps, y: from.y + ((to.y - from.y) * step) / steps }
          if (distance(entry, point) >= TREMBLE) reach(toothAt(page.elementFromPoint(point.x, point.y)), point)
        }
        finger = to
      },
      /** The touch has counted already. What it has opened under the finger must not take it for a click. */
      touchend(event: TouchEvent) {
        if (toothAt(event.target as Element)) event.preventDefault()
      },
      /** The keyboard's; a finger has been heard already. */
      click({ detail, target }: MouseEvent) {
        const tooth = toothAt(target as Element)
        if (!detail && tooth) touch(tooth)
      },
    },
  }
}
