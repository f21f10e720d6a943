import { createPinia } from 'pinia'
import { type VNode, defineComponent } from 'vue'
import { startPhone } from '@/host'

/** Draws parts on the phone's only page, for those that lie over a page or follow its hooks. Once for each test file. */
export async function showOnPage(draw: () => VNode): Promise<void> {
  document.body.innerHTML = '<div id="app"></div>'
  const component = async () => defineComponent(() => draw)
  await startPhone(
    { pages: { home: { tab: true } }, home: 'home', tabs: [], component, launch: () => undefined },
    (app) => {
      app.use(createPinia())
      app.config.errorHandler = () => undefined
    },
  )
}
