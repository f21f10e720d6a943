import { type Ref, onMounted, watch } from 'vue'

/** Moves the focus along with the pages, and gives it back to the control that it was on. */
export function usePageFocus(layer: Readonly<Ref<HTMLElement | null>>, covered: () => boolean): void {
  let control: HTMLElement | undefined

  const holdsFocus = () => Boolean(layer.value?.contains(document.activeElement))

  function takeFocus(): void {
    if (!covered() && !holdsFocus()) (control ?? layer.value)?.focus({ preventScroll: true })
  }

  onMounted(takeFocus)
  watch(covered, takeFocus, { flush: 'post' })
  watch(covered, (now) => {
    if (!now) return
    // A field would bring up the keyboard again.
    const left = holdsFocus() && document.activeElement
    control = left instanceof HTMLElement && left.matches('button, a') ? left : undefined
  })
}
