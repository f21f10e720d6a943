import type { Page } from '@playwright/test'
import { toDataURL } from 'qrcode'
import { expect, test } from './fixture'

/** A camera that sees what `showCode` holds in front of it. */
function fakeCamera() {
  const canvas = Object.assign(document.createElement('canvas'), { width: 480, height: 640, id: 'seen' })
  const draw = () => {
    const context = canvas.getContext('2d')!
    context.fillStyle = '#fff'
    context.fillRect(0, 0, canvas.width, canvas.height)
    const code = (window as { code?: HTMLImageElement }).code
    if (code) context.drawImage(code, 90, 170, 300, 300)
  }
  setInterval(draw, 100)
  navigator.mediaDevices.getUserMedia = async () => canvas.captureStream(10)
}

async function showCode(page: Page, text: string) {
  await page.evaluate(
    async (src) => {
      const code = Object.assign(new Image(), { src })
      await code.decode()
      Object.assign(window, { code })
    },
    await toDataURL(text, { width: 300 }),
  )
}

async function openScanner(page: Page) {
  await expect(page.getByText('我的', { exact: true }).last()).toBeVisible()
  await page.evaluate(() => Object.assign(window, { code: undefined }))
  await page.goto('/#/login/login/scantheCode')
  await expect(page.getByText('扫一扫')).toBeVisible()
}

test.beforeEach(async ({ page, backend }) => {
  await page.addInitScript(fakeCamera)
  await backend.as('13800000002')
  await page.goto('/#/pages/account/account')
  await openScanner(page)
})

test('a computer is signed in by its code, or the sign-in is cancelled', async ({ page, backend }) => {
  const code = () => backend.lab.showSignInCode()
  const expired = code()
  backend.clock.advance(301_000)
  await showCode(page, `https://pc.example/?from=web&connectId=${expired}`)
  await expect(page.getByRole('status')).toHaveText('二维码已过期，请刷新后重试')
  await expect(page).toHaveURL(/scantheCode$/)

  for (const [choice, status] of [
    ['确认', 3],
    ['返回', 2],
    ["the phone's own back", 2],
  ] as const) {
    const connectId = code()
    await showCode(page, `https://pc.example/?from=web&connectId=${connectId}`)
    await expect(page.getByText('确认登录电脑端？')).toBeVisible()
    expect(backend.state.signInCodes.get(connectId)?.status).toBe(1)
    if (choice === "the phone's own back") await page.goBack()
    else await page.getByRole('button', { name: choice }).last().click()
    await expect(page).toHaveURL(/pages\/account\/account$/)
    expect(backend.state.signInCodes.get(connectId)).toMatchObject({ status, userId: 'u2' })
    expect(backend.requests.findLast(({ path }) => path.includes('qrcodeAction'))).toMatchObject({
      path: `/pex-api/api/qrcodeAction-ty?connectId=${connectId}`,
      body: { status, platform: 9, connectId },
    })
    await openScanner(page)
  }
})

test('links into the app open there, any other text is shown as it is', async ({ page, baseURL }) => {
  const root = `${baseURL}/#`
  const foreign = `https://elsewhere.example/?to=${root}/components/makeCoupon?id=5`
  await showCode(page, foreign)
  await expect(page.getByText(foreign, { exact: true })).toBeVisible()
  await expect(page.getByText('以下扫码的内容并非棠岳云舟提供，请谨慎辨别信息')).toBeVisible()
  await page.getByRole('button', { name: '返回' }).last().click()

  await showCode(page, `${root}/shoppingMall/productDetail?token=other&productId=5&from=a`)
  await expect(page).toHaveURL(/components\/webview\/index/)
  const shown = new URL(page.url()).hash.split('?')[1]
  expect(new URLSearchParams(shown).get('src')).toBe(`${root}/shoppingMall/productDetail?productId=5&from=a`)
  await page.getByRole('button', { name: '返回' }).last().click()
  await expect(page).toHaveURL(/pages\/home\/home$/)

  await openScanner(page)
  await showCode(page, `${root}/components/makeCoupon?id=5&token=other`)
  await expect(page).toHaveURL(/#\/components\/makeCoupon\?id=5$/)
  await page.goBack()
  await expect(page).toHaveURL(/pages\/home\/home$/)
})

test('without a camera a picture from the album is read', async ({ page }) => {
  await page.goBack()
  await page.evaluate(() => {
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new Error('no camera'))
  })
  await openScanner(page)
  const choose = async (text: string) => {
    const chooser = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: '从相册选择' }).click()
    const buffer = text ? Buffer.from((await toDataURL(text, { width: 600 })).split(',')[1], 'base64') : emptyPicture
    await (await chooser).setFiles({ name: 'photo.png', mimeType: 'image/png', buffer })
  }
  await choose('')
  await expect(page.getByRole('status')).toHaveText('识别失败')
  await choose('牙位 11?a=1&b=2')
  await expect(page.getByText('牙位 11?a=1&b=2', { exact: true })).toBeVisible()
})

const emptyPicture = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
)
