import { html } from 'hono/html'
import { defineArea } from '../area'
import { htmlPage } from '../page'

const agreement = (title: string) =>
  htmlPage(title, html`<section>这是本地后端的示例页面。正式环境在此显示技工所发布的《${title}》。</section>`)

/** Small pages in place of the laboratory's web sites. */
export const webPages = defineArea({
  routes(app) {
    app.get('/web/agreements/useragreement.html', (c) => c.html(agreement('用户协议')))
    app.get('/web/agreements/privacypolicy.html', (c) => c.html(agreement('隐私政策')))
  },
})
