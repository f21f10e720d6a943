import type { IncomingMessage } from 'node:http'
import type { Context, Hono } from 'hono'
import { csrf } from 'hono/csrf'
import { html } from 'hono/html'
import type { Backend, DeskEntry, Lab } from './area'
import { htmlPage } from './page'

const button = ({ label, action, args = [], confirm = '' }: DeskEntry['buttons'][number]) =>
  html`<form method="post" action="/lab/${action}" data-confirm="${confirm}">
    <input type="hidden" name="args" value="${JSON.stringify(args)}" />
    <button>${label}</button>
  </form>`

/** What the laboratory may do at any time, though no clinic has asked for it. */
const ANY_TIME: (keyof Lab)[] = [
  'receivePayment',
  'billQuota',
  'withdrawRestart',
  'writeMessage',
  'drawLottery',
  'sellOut',
  'reset',
]

/** In this order. Cases are many, so what else waits stands before them. */
const GROUPS: { title: string; holds: (action?: keyof Lab) => boolean }[] = [
  { title: '待处理', holds: (action) => action !== undefined && action !== 'step' && !ANY_TIME.includes(action) },
  { title: '待处理的病例', holds: (action) => action === 'step' },
  { title: '随时可做', holds: (action) => action !== undefined && ANY_TIME.includes(action) },
  { title: '其他', holds: (action) => action === undefined },
]

const section = ({ title, text, facts = [], buttons }: DeskEntry) =>
  html`<section>
    <h3>${title}</h3>
    ${text}
    ${
      facts.length
        ? html`<details>
            <summary>查看</summary>
            <dl class="pairs">
              ${facts.map(
                ([label, told]) =>
                  html`<dt>${label}</dt>
                    <dd>${told}</dd>`,
              )}
            </dl>
          </details>`
        : ''
    }
    <div>${buttons.map(button)}</div>
  </section>`

const askFirst = html`<script>
  for (const form of document.forms) {
    const question = form.dataset.confirm
    if (question) form.onsubmit = () => confirm(question)
  }
</script>`

function show(c: Context, backend: Backend, fault = '') {
  const entries: DeskEntry[] = [
    ...backend.areas.flatMap((area) => area.desk?.(backend) ?? []),
    {
      title: '示例数据',
      text: '清除全部改动，恢复到启动时的样子。',
      buttons: [{ label: '重置', action: 'reset', confirm: '所有病例和改动都会被清除，确定重置吗？' }],
    },
  ]
  return c.html(
    htmlPage('技工所工作台', [
      html`<p class="fault">${fault}</p>`,
      ...GROUPS.flatMap(({ title, holds }) => {
        const held = entries.filter(({ buttons }) => holds(buttons[0]?.action))
        return held.length ? [html`<h2>${title}</h2>`, ...held.map(section)] : []
      }),
      askFirst,
    ]),
    fault ? 400 : 200,
  )
}

/**
 * A caller can write any host into its request, but not the address that it comes from. Behind a proxy on this machine
 * that says nothing. Tests come without one.
 */
function isThisMachine({ req, env }: Context): boolean {
  const { incoming } = (env ?? {}) as { incoming?: IncomingMessage }
  const caller = incoming?.socket.remoteAddress
  const isNear = !incoming || caller === '::1' || /^(::ffff:)?127\./.test(caller ?? '')
  if ([...req.raw.headers.keys()].some((name) => /^(x-)?forwarded/.test(name))) return false
  return isNear && ['localhost', '127.0.0.1', '[::1]'].includes(new URL(req.url).hostname)
}

/** Where a person does what the laboratory does in real life. Whoever sits at this machine may. */
export function desk(app: Hono, backend: Backend) {
  for (const path of ['/lab', '/lab/*']) {
    app.use(path, csrf())
    app.use(path, async (c, next) => {
      if (!isThisMachine(c)) return c.text('工作台只能在本机打开', 403)
      await next()
    })
  }
  app.get('/lab', (c) => show(c, backend))
  app.post('/lab/:action', async (c) => {
    const action = c.req.param('action')
    if (!Object.hasOwn(backend.lab, action)) return c.notFound()
    try {
      const { args } = await c.req.parseBody()
      const act = backend.lab[action as keyof Lab] as (...args: unknown[]) => unknown
      await act(...(JSON.parse(String(args || '[]')) as unknown[]))
    } catch (error) {
      return show(c, backend, error instanceof Error ? error.message : String(error))
    }
    return c.redirect('/lab', 303)
  })
}
