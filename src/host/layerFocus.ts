import { type Ref, onMounted, onUnmounted } from 'vue'

/** Moves the focus to what has opened over the page; the answer gives it back. */
export function takeFocus(layer: HTMLElement | null | undefined): () => void {
  const before = document.activeElement
  layer?.focus({ preventScroll: true })
  return () => before instanceof HTMLElement && before.focus({ preventScroll: true })
}

/** The layer holds the focus as long as it is there. */
export function useLayerFocus(layer: Readonly<Ref<HTMLElement | null>>): void {
  let giveBack: () => void
  onMounted(() => (giveBack = takeFocus(layer.value)))
  onUnmounted(() => giveBack())
}
