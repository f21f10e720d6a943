import { type Ref, onMounted, onUnmounted } from 'vue'

/** What lies over the page holds the focus, and gives it back to where it was. */
export function useLayerFocus(layer: Readonly<Ref<HTMLElement | null>>): void {
  const before = document.activeElement
  onMounted(() => layer.value?.focus())
  onUnmounted(() => before instanceof HTMLElement && before.focus({ preventScroll: true }))
}
