/** Finer than the narrowest tooth, in px. */
const STEP = 8

const toothAt = (element: Element | null) => element?.closest<HTMLElement>('[data-mark="selected"]')?.dataset.tooth

/**
 * A finger taps teeth, or sweeps across them: each one that it reaches counts as a tap. Coming back to a tooth, it
 * undoes the last one too.
 */
export function useToothSlide(touch: (tooth: string) => void) {
  let crossed: string[] = []
  let from = { x: 0, y: 0 }

  function reach(tooth: string | undefined): void {
    const last = crossed.at(-1)
    if (!tooth || tooth === last) return
    if (last && crossed.includes(tooth)) {
      touch(last)
      crossed = []
    }
    touch(tooth)
    crossed.push(tooth)
  }

  return {
    /** Listeners of the root. */
    listeners: {
      pointerdown({ isPrimary, button, target, clientX, clientY }: PointerEvent) {
        if (!isPrimary || button) return
        crossed = []
        from = { x: clientX, y: clientY }
        reach(toothAt(target as Element))
      },
      /** A quick finger is reported far apart. */
      pointermove({ isPrimary, buttons, currentTarget, clientX, clientY }: PointerEvent) {
        if (!isPrimary || !buttons || !crossed.length) return
        const page = (currentTarget as Element).ownerDocument
        const [dx, dy] = [clientX - from.x, clientY - from.y]
        const steps = Math.ceil(Math.hypot(dx, dy) / STEP)
        for (let step = 1; step <= steps; step++) {
          reach(toothAt(page.elementFromPoint(from.x + (dx * step) / steps, from.y + (dy * step) / steps)))
        }
        from = { x: clientX, y: clientY }
      },
      /** The keyboard's; a finger has been heard already. */
      click({ detail, target }: MouseEvent) {
        const tooth = toothAt(target as Element)
        if (!detail && tooth) touch(tooth)
      },
    },
  }
}
