import type { Page } from '@playwright/test'
import { expect, test } from './fixture'

const tap = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click()
const told = (page: Page) => page.getByRole('status')
const shown = (page: Page) => page.locator('.page-layer').last()

test('the school leads to films and articles and keeps its place; a film stops when its page is covered', async ({
  page,
  backend,
  context,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await backend.as('13800000002')
  const article = backend.state.articles.find(({ type }) => type === 2)!
  article.content = '<p>每天清洁</p><img src="x" onerror="document.title=1"><script>document.title=1</script>'
  const asked = () => backend.requests.filter(({ path }) => path.includes('/article/open/query')).length

  await page.goto('/#/components/school/school')
  await tap(page, /硅橡胶取模的五个要点/)
  const paused = () => page.locator('video').evaluate((film: HTMLVideoElement) => film.paused)
  await expect.poll(paused).toBe(false)
  await expect(shown(page).getByRole('heading')).toHaveText('临床技巧')
  await page.evaluate(() => (window.location.hash = '#/components/videoArticle/sampleCase'))
  await expect(shown(page).getByRole('heading', { name: '演示病例' })).toBeVisible()
  expect(await paused()).toBe(true)
  await page.goBack()
  await page.goBack()

  await page.getByRole('tab', { name: '患者教育' }).click()
  await tap(page, new RegExp(article.name))
  await expect(shown(page).getByText('每天清洁')).toBeVisible()
  expect(await page.title()).not.toBe('1')
  await tap(page, '分享')
  await tap(page, '微信')
  await expect(told(page)).toHaveText('微信客户端未安装')
  await tap(page, '复制链接')
  await expect(told(page)).toHaveText('复制成功')
  expect(await page.evaluate(() => navigator.clipboard.readText())).toMatch(
    new RegExp(`/#/components/videoArticle/articledetails\\?id=${article.id}&type=2$`),
  )

  await tap(page, '取消')
  await page.goBack()
  await expect(page.getByRole('tab', { name: '患者教育' })).toHaveAttribute('aria-selected', 'true')
  expect(asked()).toBe(2)
})

test('the school can be read without its tags, and gets them by a tap', async ({ page, backend }) => {
  await backend.as('13800000002')
  backend.switches.refuse(/open\/tags/, { message: '网络繁忙', times: 1 })
  await page.goto('/#/components/school/school')
  await expect(page.getByRole('button', { name: /硅橡胶取模的五个要点/ })).toBeVisible()
  await tap(page, '标签加载失败，点击重试')
  await expect(page.getByRole('tab', { name: '患者教育' })).toBeVisible()
  await expect(page.getByText('标签加载失败')).toHaveCount(0)
})

test('another tag whose articles do not come leaves those that are shown, under their own mark', async ({
  page,
  backend,
}) => {
  await backend.as('13800000002')
  await page.goto('/#/components/school/school')
  await expect(page.getByRole('button', { name: /硅橡胶取模的五个要点/ })).toBeVisible()
  backend.switches.refuse(/article.open.query/, { times: 1, message: '系统繁忙' })
  await page.getByRole('tab', { name: '患者教育' }).click()
  await expect(told(page)).toHaveText('系统繁忙')
  await expect(page.getByRole('tab', { name: '全部' })).toHaveAttribute('aria-selected', 'true')
})

test('any other film is shown by its address, under a title that holds once, and is not shared', async ({
  page,
  baseURL,
  backend,
}) => {
  const { video, videoVersion } = backend.state.articles.find(({ type }) => type === 1)!
  const whole = `${baseURL}/files/obs/${video}`
  await page.goto('/static/logo.png')
  await page.evaluate(() => sessionStorage.setItem('videoTitle', '"视频反馈"'))

  for (const [src, title] of [
    [video!, '视频反馈'],
    [whole, '产品介绍'],
  ]) {
    await page.goto('/static/logo.png')
    await page.goto(`/#/components/videoArticle/videodetails?src=${encodeURIComponent(src)}&v=${videoVersion}`)
    await expect(page.getByRole('heading')).toHaveText(title)
    await expect(page.locator('video')).toHaveAttribute('src', `${whole}?version=${videoVersion}`)
    await expect(page.getByRole('button', { name: '分享' })).toHaveCount(0)
  }
})

test('the pictures of all demonstration cases are looked through; the 3D viewer needs a sign-in', async ({
  page,
  backend,
}) => {
  await backend.as('13800000002')
  await page.goto('/#/components/videoArticle/sampleCase')
  await page.getByRole('button', { name: '结束状态' }).nth(1).click()
  await expect(page.getByText(`4 / ${backend.state.demoCases.length * 2}`)).toBeVisible()
  await page.goBack()

  const play = page.getByRole('button', { name: '演示动画' }).first()
  const token = await page.evaluate(() => {
    const { token } = localStorage
    localStorage.removeItem('token')
    return token as string
  })
  await play.click()
  await expect(told(page)).toHaveText('请登录后查看')
  expect(backend.requests.filter(({ path }) => path.includes('get-access-key'))).toEqual([])

  await page.evaluate((kept) => localStorage.setItem('token', kept), token)
  backend.switches.refuse(/get-access-key/, { code: 200, data: { accessKey: 'K1', token: 'T1' } })
  await play.click()
  await expect(page.frameLocator('iframe').getByText('key：K1')).toBeAttached()
})
