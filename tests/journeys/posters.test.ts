import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { addPhoto, press } from './page'

const LIST = '/#/components/makePoster/makePoster'

const told = (page: Page) => page.getByRole('status')
const poster = (page: Page) => page.getByRole('img', { name: '海报' })

test.beforeEach(({ backend }) => backend.as('13800000002'))

test('all templates load page by page; one becomes a poster with what the clinic has typed', async ({
  page,
  backend,
}) => {
  const sent = (path: string) => backend.requests.filter((request) => request.path.includes(path))
  await page.goto(LIST)
  const cards = page.getByRole('button', { name: /月$/ })
  for (const count of [20, 40, 45]) {
    await expect(cards).toHaveCount(count)
    await cards.last().scrollIntoViewIfNeeded()
    await page.mouse.wheel(0, 2000)
  }
  const asked = sent('/article/open/query').map(({ body }) => body)
  expect(asked).toMatchObject([{ pageNum: 1 }, { pageNum: 2 }, { pageNum: 3 }])

  await cards.last().click()
  await expect(poster(page)).toBeVisible()
  const first = await poster(page).getAttribute('src')
  await press(page, '编辑海报')
  await page.getByLabel('门诊地址').fill('测试省第二测试市测试区测试大道66号测试大厦A座')
  const phone = page.getByLabel('医生手机号')
  await phone.fill('1380000000')
  await press(page, '确认')
  await expect(told(page)).toHaveText('请输入正确的门诊联系方式')
  await phone.fill('13800000009')

  // The logo is still on its way when the clinic confirms.
  const arrive = backend.switches.hang(/sms-api\/upload/)
  await addPhoto(page, page.getByRole('button', { name: '照片' }))
  await expect.poll(() => sent('/sms-api/upload').length).toBe(1)
  await press(page, '确认')
  expect(sent('/editPosterInfo')).toEqual([])
  arrive()
  await expect(poster(page)).not.toHaveAttribute('src', first!)
  expect(sent('/editPosterInfo').map(({ body }) => body)).toEqual([
    {
      companyShortName: '丙门诊',
      telephone: '13800000009',
      companyAddr: '测试省第二测试市测试区测试大道66号测试大厦A座',
      avatar: expect.stringMatching(/^avatar\/.+\.png$/),
    },
  ])

  await press(page, '分享')
  const download = page.waitForEvent('download')
  await press(page, '保存至相册')
  expect((await download).suggestedFilename()).toMatch(/\.png$/)
  await expect(page.getByText('海报已成功保存到相册，请前往相册查看')).toBeVisible()
  await expect.poll(() => sent('/savePoster').length).toBe(1)
})

test('without its template a poster is neither shown nor saved, without its logo it is', async ({ page, backend }) => {
  const { userId } = backend.state.accounts.find(({ phone }) => phone === '13800000002')!
  const info = { companyShortName: '丙门诊', telephone: '13800000002', companyAddr: '测试路8号' }
  backend.state.posterInfos.set(`${userId} c3`, { ...info, avatar: 'avatar/gone.png' })
  const [template] = backend.state.posters
  const { cover } = template
  template.cover = 'poster/gone.png'

  await page.goto(LIST)
  await page.getByRole('button', { name: template.name }).click()
  await expect(told(page)).toHaveText('获取海报信息失败')
  await expect(page.getByRole('button', { name: '分享' })).toHaveCount(0)

  template.cover = cover
  await page.goBack()
  await page.reload()
  await page.getByRole('button', { name: template.name }).click()
  await expect(poster(page)).toBeVisible()
})

test('a chat that says nothing after it was shared to leaves the sheet free', async ({ page }) => {
  await page.addInitScript(() => (window.phoneShell = { share: () => new Promise(() => {}) }))
  await page.goto(LIST)
  await page.getByRole('button', { name: /月$/ }).first().click()
  await press(page, '分享')
  await press(page, '分享至朋友圈')
  await press(page, '取消')
  await expect(page.getByRole('button', { name: '分享至朋友圈' })).toBeHidden()
})
