import { html } from 'hono/html'
import type { Product } from '@/domain/products'
import { htmlPage } from './page'

/** A button: what it does here first, and the message that the app gets. */
export interface Choice {
  label: string
  message: Record<string, unknown>
  before?: string
  /** Asks for a text, which `before` gets as "content". */
  asks?: string
}

export const back: Choice = { label: '返回', message: { isBack: true } }

/** What the page was opened for: a product, and the plan where there is one. */
export interface Subject extends Pick<Product, 'drawing' | 'ground'> {
  plan?: string
  steps?: string
}

const picture = ({ drawing, ground, plan, steps }: Subject) =>
  html`<section class="subject">
    <img src="/static/${drawing}" alt="" style="background: ${ground}" />
    ${plan && html`<div><b>${plan}</b><span class="note">${steps}</span></div>`}
  </section>`

/** Posts a button's message to the app around the page. Some queries stand behind "#" and never reach this server. */
const script = html`<script>
  const query = document.querySelector('details')
  for (const part of [location.search, location.hash.split('?')[1]]) {
    for (const [name, value] of new URLSearchParams(part)) {
      if (name !== 'token') query.append(name + '：' + value, document.createElement('br'))
    }
  }
  query.hidden = query.childElementCount === 1
  for (const button of document.querySelectorAll('button')) {
    button.onclick = async () => {
      if (button.dataset.before) {
        const content = document.querySelector('textarea')?.value ?? ''
        const answer = await fetch(button.dataset.before, { method: 'POST', body: new URLSearchParams({ content }) })
        if (!answer.ok) return (document.querySelector('.fault').textContent = await answer.text())
        // Whoever comes back from where it leads is led there again.
        button.dataset.before = ''
      }
      parent.postMessage(JSON.parse(button.dataset.message), '*')
    }
  }
</script>`

/** A small page in place of one of the laboratory's web sites. The first button is the one that leads on. */
export function standIn(title: string, text: string, choices: Choice[] = [], subject?: Subject) {
  const question = choices.find(({ asks }) => asks)?.asks
  return htmlPage(title, [
    ...(subject ? [picture(subject)] : []),
    html`<section>
        <p>这是本地后端的示例页面。${text}</p>
        ${question && html`<textarea placeholder="${question}" aria-label="${question}"></textarea>`}
      </section>
      <details class="note">
        <summary>页面参数</summary>
      </details>
      <p class="fault"></p>`,
    ...(choices.length
      ? [
          html`<footer>
            ${choices.map(
              (choice, index) =>
                html`<button
                  class="${index || choice === back ? '' : 'main'}"
                  data-message="${JSON.stringify(choice.message)}"
                  data-before="${choice.before ?? ''}"
                >
                  ${choice.label}
                </button>`,
            )}
          </footer>`,
        ]
      : []),
    script,
  ])
}
