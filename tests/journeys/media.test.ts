import { expect, test } from './fixture'

test("a product's pictures open at the one that was tapped, its video on the video page", async ({ page, backend }) => {
  await backend.as('13800000002')
  Object.assign(backend.state.brands[5][0], {
    brandImage: 'static/logo.png,static/products/crown.svg,static/products/bridge.svg',
    video: 'video/a&b.mp4',
    videoVersion: '7',
  })
  await page.goto('/#/create/quickCreate/quickGuide?orderType=5')
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  const media = page.locator('.media')
  const item = (index: number) => media.locator('.van-swipe-item').nth(index)

  await expect(media).toContainText('1/4')
  await button('图片').click()
  await expect(media).toContainText('2/4')
  await item(1).click()
  await expect(page.getByText('1 / 3')).toBeVisible()
  await button('关闭').click()

  await button('视频').click()
  await expect(media).toContainText('1/4')
  await item(0).click()
  await expect(page).toHaveURL(/videodetails\?src=[^&]*%2Fvideo%2Fa%26b\.mp4&v=7&img=[^&]*logo\.png$/)
})
