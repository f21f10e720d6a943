import type { ComponentPublicInstance } from 'vue'

/** Where the first element that matches stands on the screen, looked up inside one component only. */
export async function getSelectDomInfo(
  selectors: { app: string },
  component: ComponentPublicInstance,
): Promise<DOMRect | undefined> {
  const root = component.$el as Element
  return (root.matches(selectors.app) ? root : root.querySelector(selectors.app))?.getBoundingClientRect()
}
