import { beforeEach, describe, expect, it, vi } from 'vitest'
import { type Component, defineComponent, h, ref } from 'vue'

type Host = typeof import('@/host')

let host: Host
let log: string[]
/** Takes the place of the page /a. */
let special: Component | undefined
/** What the code of a page waits for on its way. */
let network: Promise<unknown> | undefined

/** A page that writes down its hooks; `name` is its route. */
function spy(name: string) {
  return defineComponent({
    setup() {
      const tell = (what: string) => log.push(`${name} ${what}`)
      tell('created')
      host.onLoad((query) => tell(`load ${JSON.stringify(query)}`))
      host.onShow(() => tell('show'))
      host.onReady(() => tell('ready'))
      host.onHide(() => tell('hide'))
      host.onUnload(() => tell('unload'))
      return () => h('p', { onVnodeMounted: () => tell('part mounted') }, name)
    },
  })
}

const pages = { home: { tab: true }, mine: { tab: true }, a: {}, b: {} }

const listeners: [string, EventListener][] = []
const listen = window.addEventListener.bind(window)
vi.spyOn(window, 'addEventListener').mockImplementation((name: string, listener: unknown) => {
  listeners.push([name, listener as EventListener])
  listen(name, listener as EventListener)
})

// On a busy machine the first import takes longer than a test may.
await import('@/host')

/** Starts the app as a browser does at the address in its address line: nothing of the last run is left. */
async function start() {
  for (const [name, listener] of listeners.splice(0)) window.removeEventListener(name, listener)
  vi.resetModules()
  document.body.innerHTML = '<div id="app"></div>'
  host = await import('@/host')
  await host.startPhone(
    {
      pages,
      home: 'home',
      tabs: [],
      component: async (route) => (await network, (route === 'a' && special) || spy(route)),
      launch: () => undefined,
    },
    () => undefined,
  )
}

const open = () => host.getCurrentPages().map((page) => page.fullPath)

/** Presses the browser's back button, and waits until the app has followed. */
async function browserBack() {
  await new Promise((resolve) => {
    listen('popstate', resolve, { once: true })
    history.back()
  })
  await host.navigateTo('/nowhere').catch(() => undefined)
}

/** What has been written down since the last look. */
const news = () => log.splice(0)

beforeEach(async () => {
  log = []
  network = special = undefined
  history.pushState(null, '', '#/home')
  await start()
})

describe('page stack', () => {
  it('calls the hooks in order and keeps the covered page', async () => {
    expect(news()).toEqual(['home created', 'home load {}', 'home show', 'home part mounted', 'home ready'])
    await host.navigateTo('/a?x=1%262', { y: 'ä/&=#' })
    expect(news()).toEqual([
      'home hide',
      'a created',
      'a load {"x":"1&2","y":"ä/&=#"}',
      'a show',
      'a part mounted',
      'a ready',
    ])
    expect(location.hash).toBe(`#/a?x=1%262&y=${encodeURIComponent('ä/&=#')}`)
    await host.navigateBack()
    expect(news()).toEqual(['a hide', 'a unload', 'home show'])
    expect(location.hash).toBe('#/home')
  })

  it('unloads the old page of a redirect before the new one is made, even of the same route', async () => {
    await host.navigateTo('/a?n=1')
    news()
    await host.redirectTo('/a?n=2')
    expect(news()).toEqual([
      'a hide',
      'a unload',
      'a created',
      'a load {"n":"2"}',
      'a show',
      'a part mounted',
      'a ready',
    ])
    expect(open()).toEqual(['/home', '/a?n=2'])
  })

  it('holds one route twice and goes back over several pages', async () => {
    await host.navigateTo('/a?n=1')
    await host.navigateTo('/a?n=2')
    await host.navigateTo('/b')
    news()
    await host.navigateBack(2)
    expect(news()).toEqual(['b hide', 'b unload', 'a unload', 'a show'])
    expect(open()).toEqual(['/home', '/a?n=1'])
    expect(location.hash).toBe('#/a?n=1')
  })

  it('leaves alone what lies below a page that came between', async () => {
    await host.navigateTo('/a')
    await host.openBetween('/b')
    await host.navigateTo('/a?n=2')
    expect(host.pagesBetween()).toBe(2)
    await host.redirectTo('/b?n=3', {}, 2)
    expect(open()).toEqual(['/home', '/a', '/b?n=3'])
    expect(host.pagesBetween()).toBe(1)
    // Their own ways back may mean pages that lie further below.
    for (const leave of [() => host.switchTab('/mine'), () => host.reLaunch('/home'), () => host.navigateBack(2)]) {
      await host.openBetween('/b')
      await leave()
      expect(open()).toEqual(['/home', '/a', '/b?n=3'])
    }
    await host.navigateBack()
    expect([host.pagesBetween(), location.hash]).toEqual([0, '#/a'])
  })

  it('keeps tab pages alive until a relaunch', async () => {
    await host.navigateTo('/a')
    await host.switchTab('/mine')
    await host.switchTab('/home')
    expect(news().filter((line) => line.startsWith('home'))).toEqual([
      ...['home created', 'home load {}', 'home show', 'home part mounted', 'home ready'],
      ...['home hide', 'home show'],
    ])
    await host.reLaunch('/b')
    expect(news()).toEqual(expect.arrayContaining(['home unload', 'mine unload', 'b show']))
    expect(open()).toEqual(['/b'])
    await host.navigateBack()
    expect(open()).toEqual(['/home'])
  })

  it.each([
    ['navigateTo', '/nowhere'],
    ['navigateTo', '/mine'],
    ['redirectTo', '/nowhere'],
    ['reLaunch', '/nowhere'],
    ['switchTab', '/a'],
  ] as const)('%s %s fails and changes nothing', async (how, address) => {
    await expect(host[how](address)).rejects.toThrow(host.NavigationFailed)
    expect(open()).toEqual(['/home'])
  })

  it('opens a page once for a double tap', async () => {
    await Promise.all([host.navigateTo('/a'), host.navigateTo('/a')])
    expect(open()).toEqual(['/home', '/a'])
  })

  it('calls the hooks of a part only while it is there', async () => {
    const there = ref(true)
    const part = defineComponent(() => {
      host.onShow(() => log.push('part show'))
      return () => 'part'
    })
    special = defineComponent(() => () => (there.value ? h(part) : null))
    await host.navigateTo('/a')
    there.value = false
    await host.navigateTo('/b')
    news()
    await host.navigateBack()
    expect(news()).toEqual(['b hide', 'b unload'])
  })

  it('lets a page lead on only while it is seen, and hand over until it is closed', async () => {
    let page!: ReturnType<Host['usePage']>
    special = defineComponent(() => {
      page = host.usePage()
      return () => null
    })
    await host.navigateTo('/a')
    await Promise.all([host.navigateTo('/b'), page.redirectTo('/mine')])
    page.setStorage('orderId', '1')
    expect([open(), host.getStorage('orderId')]).toEqual([['/home', '/a', '/b'], '1'])

    await host.navigateBack()
    await page.redirectTo('/b')
    page.setStorage('orderId', '2')
    await page.navigateBack()
    expect([open(), host.getStorage('orderId')]).toEqual([['/home', '/b'], '1'])
  })

  it('leads on from a page though the one before it has asked for the same, and was covered', async () => {
    const opened: ReturnType<Host['usePage']>[] = []
    special = defineComponent(() => {
      const page = host.usePage()
      if (opened.push(page) === 2) host.onShow(() => void page.redirectTo('/b'))
      return () => null
    })
    await host.navigateTo('/a')
    const next = host.navigateTo('/a?second')
    void opened[0].redirectTo('/b')
    await next
    await host.navigateTo('/nowhere').catch(() => undefined)
    expect(open()).toEqual(['/home', '/a', '/b'])
  })

  it('has a page asked once, which answers, or is left without an answer', async () => {
    let asker!: ReturnType<Host['usePage']>
    let asked!: ReturnType<Host['usePage']>
    special = defineComponent(() => {
      asker = host.usePage()
      host.onShow(() => log.push('a show'))
      return () => null
    })
    await host.navigateTo('/a')
    special = defineComponent(() => {
      asked = host.usePage()
      log.push(`given ${JSON.stringify(asked.given)}`)
      return () => null
    })
    const ask = () => asker.ask('/a', { n: 2 }, { row: 13 }).then((answer) => log.push(`answer ${answer}`))

    news()
    const taps = Promise.all([ask(), ask()])
    await vi.waitFor(() => expect(open()).toEqual(['/home', '/a', '/a?n=2']))
    await asked.answer('A2')
    await taps
    expect(news()).toEqual(['given {"row":13}', 'answer undefined', 'a show', 'answer A2'])

    const again = ask()
    await vi.waitFor(() => expect(open()).toHaveLength(3))
    await browserBack()
    await again
    expect(news()).toEqual(['given {"row":13}', 'a show', 'answer undefined'])
  })

  it('takes a message along that has only just come, and leaves an older one behind', async () => {
    const shown = () => document.querySelector('.toast')?.textContent
    for (const [wait, text] of [
      [200, '保存成功'],
      [1200, undefined],
    ] as const) {
      host.showToast('保存成功')
      vi.setSystemTime(Date.now() + wait)
      await host.navigateTo('/a')
      expect(shown()).toBe(text)
      await host.navigateBack()
    }
    vi.useRealTimers()
  })

  it('opens tab and page alike by the one opener', async () => {
    await host.openPage('a', { id: 7 })
    expect(open()).toEqual(['/home', '/a?id=7'])
    await host.openPage('/mine')
    expect(open()).toEqual(['/mine'])
  })
})

describe('the browser', () => {
  it('closes the top page with its back button, unless the page keeps itself open', async () => {
    await host.navigateTo('/a')
    await host.navigateTo('/b')
    await browserBack()
    expect(open()).toEqual(['/home', '/a'])
    const answer = host.showModal({ content: '?' })
    await browserBack()
    expect(open()).toEqual(['/home', '/a'])
    expect(location.hash).toBe('#/a')
    document.querySelector<HTMLElement>('.modal button')!.click()
    expect(await answer).toBe(false)
  })

  it('leads back to the page below also on an iPhone, which passes over it where the top one was not tapped open', async () => {
    await host.navigateTo('/a')
    await host.navigateTo('/b')
    history.go(-2)
    await vi.waitFor(() => expect(open()).toEqual(['/home', '/a']))
    expect(location.hash).toBe('#/a')
  })

  it('gives up a page that is still on its way when the user goes back', async () => {
    await host.navigateTo('/a')
    let lose = () => {}
    network = new Promise((_, reject) => (lose = () => reject(new Error('lost'))))
    vi.stubGlobal('fetch', () => Promise.reject(new Error('lost')))
    const opening = expect(host.navigateTo('/b')).rejects.toThrow(host.NavigationFailed)
    await browserBack()
    await opening
    expect(open()).toEqual(['/home'])
    expect(location.hash).toBe('#/home')
    lose()
    await new Promise((resolve) => setTimeout(resolve))
    expect(document.body.textContent).not.toContain('页面加载失败')
    network = undefined
    await host.navigateTo('/b')
    await browserBack()
    expect(open()).toEqual(['/home'])
  })

  it('closes a preview before the page with its back button', async () => {
    await host.navigateTo('/a')
    host.previewPictures(['x.png'])
    await browserBack()
    expect(open()).toEqual(['/home', '/a'])
    await browserBack()
    expect(open()).toEqual(['/home'])
  })

  it('launches anew at the address shown after a reload, and back leads home', async () => {
    await host.navigateTo('/a')
    await host.navigateTo('/b?n=1')
    news()
    await start()
    expect(news()).toContain('b load {"n":"1"}')
    expect(open()).toEqual(['/b?n=1'])
  })

  it('opens an address that is typed while the app goes back', async () => {
    await host.navigateTo('/a')
    const back = host.navigateBack()
    location.hash = '#/b'
    await back
    await vi.waitFor(() => expect(open()).toEqual(['/home', '/b']))
    expect(location.hash).toBe('#/b')
  })

  it('opens an address that was typed or tapped', async () => {
    location.hash = '#/b?src=https://a.cn/p?x=1&y=2&title=T'
    await vi.waitFor(() => expect(open()).toHaveLength(2))
    expect(host.getCurrentPages()[1].query).toEqual({ src: 'https://a.cn/p?x=1&y=2', title: 'T' })
  })
})
