import { expect, test } from './fixture'

const HOME = '/#/pages/home/home'

test('a clinic finds its entries in its own order, and is told of a promotion once a day', async ({
  page,
  backend,
}) => {
  const { state } = backend
  await backend.as('13800000002')
  const { userId } = state.accounts.find(({ phone }) => phone === '13800000002')!
  const { clinicId } = state.members.find((member) => member.userId === userId)!
  state.homeChoices = [{ userId, clinicId, moduleNum: '1', orderNum: '2,1,8,7,5,6,3,4,9' }]
  const popup = { picture: 'static/homePopup.png', dailyTimes: 1 }
  state.popups = [
    { ...popup, id: 1, url: '/components/stagingbox/stagingbox', sort: 5 },
    { ...popup, id: 2, sort: 9, endTime: '2020-01-01 00:00:00' },
  ]

  await page.goto(HOME)
  await expect(page.getByRole('button', { name: '固定义齿' })).toBeVisible()
  expect(backend.requests.some(({ path }) => path.includes('popup'))).toBe(false)
  await page.getByRole('button', { name: '病例', exact: true }).click()
  await page.getByRole('button', { name: '首页', exact: true }).click()
  await page.getByRole('button', { name: '查看活动' }).click()
  await expect(page).toHaveURL(/stagingbox/)
  const views = () => backend.requests.flatMap(({ path }) => path.split('/popup/view/')[1] ?? [])
  await expect.poll(views).toEqual(['1'])

  await page.goto(HOME)
  const entries = page.locator('section.card').filter({ hasText: '创建加工单' }).getByRole('button')
  await expect(entries).toHaveText(
    [
      '排序',
      '固定义齿',
      'vazu',
      '隐形正畸',
      '儿童早矫',
      '活动矫治器',
      '保持器',
      '托槽导板',
      '运动牙套',
      '美白牙套',
      '活动义齿',
    ].map((name) => new RegExp(`^\\s*${name}`)),
  )
  await expect(page.getByRole('dialog')).toHaveCount(0)
  const goods = page.locator('.recommended')
  await goods.evaluate((wall) => (wall.id = 'same'))
  await entries.filter({ hasText: 'vazu' }).click()
  await expect(page).toHaveURL(/quickGuide\?orderType=2&brandId=\d+/)

  // Who comes back finds the goods where they were.
  const news = page.waitForResponse(/open\/mall/)
  await page.goBack()
  await news
  await expect(goods).toHaveId('same')
})

test('a visitor signs in first', async ({ page }) => {
  await page.goto(HOME)
  await page.getByRole('button', { name: '创建门诊' }).click()
  await expect(page).toHaveURL(/login\/login/)
})

test('an account without a clinic is led to one', async ({ page, backend }) => {
  await backend.as('13800000003')
  await page.goto(HOME)
  const { length } = backend.state.demoCases
  await expect(page.getByRole('button', { name: '演示病例' })).toContainText(String(length))
  await page.getByRole('button', { name: '关联门诊' }).click()
  await expect(page).toHaveURL(/associated/)
})

test('modules and entries are arranged, not saved over what could not be read', async ({ page, backend }) => {
  await backend.as('13800000002')
  backend.switches.refuse(/employee\/get/, { times: 1 })
  await page.goto(HOME)
  await page.getByRole('button', { name: '重新加载' }).click()
  const sent = () => backend.requests.filter(({ path }) => path.endsWith('/editSort')).map(({ body }) => body)

  await page.getByRole('button', { name: '个性化设置' }).click()
  await page.getByRole('button', { name: '移除生产信息' }).click()
  await page.getByRole('button', { name: '上移演示病例' }).click()
  const reminder = (await page.getByRole('listitem').filter({ hasText: '后续下单提醒' }).boundingBox())!
  await page.mouse.move(reminder.x + 120, reminder.y + 32)
  await page.mouse.down()
  await page.waitForTimeout(400)
  await page.mouse.move(reminder.x + 120, reminder.y - 30, { steps: 3 })
  await page.mouse.up()
  await page.reload()
  await page.getByRole('button', { name: '保存' }).dblclick()
  await expect(page.getByRole('button', { name: '排序' })).toBeVisible()
  expect(sent()).toEqual([{ orderNum: '3,1,5,4', type: 1 }])

  await page.getByRole('button', { name: '排序' }).click()
  await page.getByRole('button', { name: '上移vazu' }).click()
  await page.getByRole('button', { name: '保存' }).click()
  await expect(page.locator('.large b')).toHaveText(['隐形正畸', 'vazu'])
  await page.getByRole('button', { name: '排序' }).click()
  await page.getByRole('button', { name: '恢复默认' }).click()
  await page.getByRole('button', { name: '保存' }).click()
  await expect(page.locator('.large b')).toHaveText(['隐形正畸', '固定义齿'])
  expect(sent().at(-1)).toEqual({ orderNum: '1,2,2.5,5,3,4,6,7,8,9', type: 2 })

  backend.switches.refuse(/employee\/get/)
  await page.getByRole('button', { name: '排序' }).click()
  await expect(page.getByText('加载失败')).toBeVisible()
  await expect(page.getByRole('button', { name: '保存' })).toHaveCount(0)
})
