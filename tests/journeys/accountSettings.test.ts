import { type Page } from '@playwright/test'
import { expect, test } from './fixture'
import { loseAnswer, shown } from './page'

const row = (page: Page, label: string) => shown(page).getByRole('button', { name: label })
const told = (page: Page, text: string) => expect(page.locator('.toast')).toHaveText(text)

async function openSettings(page: Page) {
  await page.goto('/#/components/accountSetting/accountSetting')
  await expect(row(page, '昵称')).toBeVisible()
}

test('name, gender and birthday are saved one by one; a refused name stays in its field', async ({ page, backend }) => {
  await backend.as('13800000003')
  const account = backend.state.accounts.find(({ userId }) => userId === 'u3')!
  await openSettings(page)

  await row(page, '昵称').click()
  const field = page.getByPlaceholder('请输入昵称')
  await expect(field).toBeFocused()
  await page.getByText('完成').click()
  await field.fill('测试昵称')
  backend.switches.refuse('/tenant-api/account/update-info', { message: '服务繁忙', times: 1 })
  await page.getByText('完成').click()
  await told(page, '服务繁忙')
  await expect(field).toHaveValue('测试昵称')
  await page.getByText('完成').click()
  await expect(row(page, '昵称 测试昵称')).toBeVisible()
  const saves = backend.requests.filter(({ path }) => path.endsWith('/account/update-info'))
  expect(saves).toHaveLength(2)
  expect(saves[1].body).toMatchObject({ userId: 'u3', phone: '13800000003', nickName: '测试昵称', employeeName: '' })

  // The editor covers the page, and stays until the answer has come.
  await row(page, '医生名称').click()
  await page.getByPlaceholder('请输入医生名称').fill('测试医生')
  const answer = backend.switches.hang('/tenant-api/account/update-info', { times: 1 })
  await page.getByRole('button', { name: '完成' }).click()
  await expect.poll(() => backend.requests.filter(({ path }) => path.endsWith('/account/update-info'))).toHaveLength(3)
  await page.mouse.click(180, 400)
  await expect(page.getByRole('dialog', { name: '编辑' })).toBeVisible()
  answer()
  await expect(row(page, '医生名称 测试医生')).toBeVisible()

  const release = backend.switches.hang('/tenant-api/account/update-info', { times: 1 })
  await row(page, '性别').click()
  await page.getByText('女', { exact: true }).click()
  await row(page, '出生日期').click()
  await page.getByRole('button', { name: '确认' }).click()
  release()
  await expect(row(page, '性别 女')).toBeVisible()
  await expect(row(page, '出生日期 1990-01-01')).toBeVisible()
  expect(account).toMatchObject({ nickName: '测试昵称', gender: 1, birthDay: '1990-01-01', phone: '13800000003' })

  await page.reload()
  await expect(row(page, '昵称 测试昵称')).toBeVisible()
  await expect(shown(page).getByText('138****0003')).toBeVisible()
})

test('an avatar is cut, stored and shown; who has left the cropper keeps the settings', async ({ page, backend }) => {
  await page.clock.install()
  await backend.as('13800000002')
  const account = backend.state.accounts.find(({ userId }) => userId === 'u2')!
  account.avatar = '/files/gone.png'
  await page.goto('/#/pages/account/account')
  const avatar = row(page, '头像').locator('img')
  await expect(avatar).toHaveAttribute('src', /doctor_avatar/)
  await row(page, '头像').click()
  await expect(row(page, '昵称')).toBeVisible()

  async function cut() {
    await row(page, '头像').click()
    await expect(page).toHaveURL(/uni-img-cropper/)
    await page.clock.runFor(500)
    const chooser = page.waitForEvent('filechooser')
    await page.getByText('相册', { exact: true }).click()
    await (await chooser).setFiles('public/static/create-company.png')
    await expect(shown(page).locator('.square img')).toBeVisible()
    await shown(page).getByRole('button', { name: '确定' }).click()
    await told(page, '上传成功')
  }

  await cut()
  expect(account.avatar).toMatch(/\/files\/upload\/avatar\/.*\.png$/)
  const size = await page.evaluate(async (address) => {
    const picture = await createImageBitmap(await (await fetch(address)).blob())
    return [picture.width, picture.height]
  }, account.avatar)
  expect(size).toEqual([300, 300])
  await page.clock.runFor(3000)
  await expect(page).toHaveURL(/accountSetting/)
  await expect(avatar).toHaveAttribute('src', account.avatar)
  await row(page, '返回').click()
  await expect(page).toHaveURL(/pages\/account/)
  await expect(avatar).toHaveAttribute('src', account.avatar)
  await row(page, '头像').click()
  await expect(row(page, '昵称')).toBeVisible()

  await cut()
  await shown(page).getByRole('button', { name: '取消' }).click()
  await expect(page).toHaveURL(/accountSetting/)
  await page.clock.runFor(5000)
  await expect(page).toHaveURL(/accountSetting/)
})

test('a new password, and only that one signs in afterwards', async ({ page, backend }) => {
  await backend.as('13800000002')
  await openSettings(page)
  await row(page, '修改密码').click()
  const submit = page.getByRole('button', { name: '提交' })
  const fill = async (old: string, next: string, again = next) => {
    await page.getByPlaceholder('请输入旧密码').fill(old)
    await page.getByPlaceholder('请输入新密码').fill(next)
    await page.getByPlaceholder('请再次确认新密码').fill(again)
    await submit.click()
  }
  await fill('Abc12345', 'abcdefg_')
  await told(page, '新密码由8-20位包含数字、大小写字母、特殊字符中的至少3种组成')
  await fill('Abc1234', 'Abcdefg1')
  await told(page, '原始密码错误')
  // The change holds although its answer is lost.
  await loseAnswer(page, /change-passwd$/)
  await fill('Abc12345', 'Abcdefg1')
  await told(page, '网络请求失败，请先检测网络！')
  await submit.click()
  await told(page, '修改成功')
  await expect(page.getByPlaceholder('请输入旧密码')).toHaveValue('')

  const token = await page.evaluate<string>('JSON.parse(localStorage.token)')
  await page.goBack()
  await row(page, '退出登录').click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/login\/login\/login/)
  await expect.poll(() => backend.state.signIns.has(token)).toBe(false)
  await page.getByText('账号密码登录').click()
  await page.getByText('登录代表您已同意').last().click()
  await page.getByPlaceholder('请输入棠岳云舟账号').fill('13800000002')
  for (const password of ['Abc12345', 'Abcdefg1']) {
    await page.getByPlaceholder('请输入密码').fill(password)
    await page.getByRole('button', { name: '登录', exact: true }).click()
    if (password === 'Abc12345') await told(page, '账号或密码错误')
  }
  await expect(page).toHaveURL(/pages\/home\/home/)
})

test('who signs out leaves nothing on the phone of what he has typed', async ({ page, backend }) => {
  await backend.as('13800000003')
  await openSettings(page)
  await row(page, '昵称').click()
  await page.getByPlaceholder('请输入昵称').fill('测试昵称')
  await page.getByRole('button', { name: '返回' }).last().click()
  await row(page, '退出登录').click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/login\/login\/login/)
  const left = await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }]))
  expect(left).not.toContain('测试昵称')
})
