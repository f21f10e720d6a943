import { expect, test } from './fixture'

test('an expander with accessories of the dentist is ordered and paid', async ({ page, backend }) => {
  await backend.as('13800000002')
  const button = (name: string) => page.getByRole('button', { name, exact: true }).last()
  await page.goto('/#/create/removeAppliance/create')
  await button('下一步').click()
  await expect(page.getByText('请添加矫治产品')).toBeVisible()

  await page.getByRole('button', { name: '添加矫治产品' }).click()
  await button('确认').click()
  await expect(page.getByText('请选择产品类型')).toBeVisible()
  await page.getByRole('checkbox', { name: '扩弓器' }).click()
  await button('确认').click()
  await button('下一步').click()
  await expect(page.getByText('产品 扩弓器 未选择制作牙颌')).toBeVisible()

  await page.getByRole('radio', { name: '上颌' }).click()
  await page.getByText('自选', { exact: true }).click()
  await page.getByRole('checkbox', { name: '弹簧' }).click()
  await button('确认').click()
  await expect(page.getByText(/总价：/)).toContainText('510.00')
  await button('下一步').click()

  await page.getByText('频泰口扫', { exact: true }).last().click()
  await button('下一步').click()
  await page.getByPlaceholder('请输入诊断患者姓名').fill('测试患者甲')
  await page.getByText('男', { exact: true }).last().click()
  await button('下一步').click()
  await expect(page.getByText('510.00')).toBeVisible()
  await button('提 交').dblclick()
  await expect(page).toHaveURL(/confirmOrder\/index\?orderType=removeAppliance/)
  await expect(page.getByText('510.00').last()).toBeVisible()
  const order = backend.state.orders.at(-1)!
  expect(order.stages[0].diagnosis?.applianceProduct).toMatchObject([
    { name: '扩弓器', dentalJaw: 0, rubberTrayColor: { name: '天蓝色' }, accessoryList: [{ name: '弹簧', num: 1 }] },
  ])
})
