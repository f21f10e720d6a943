import { type Page } from '@playwright/test'
import { expect, test } from './fixture'
import { addPhoto, loseAnswer, shown, storedFiles } from './page'

const told = (page: Page, text: string) => expect(page.locator('.toast')).toHaveText(text)

async function upload(page: Page, label: string) {
  await addPhoto(page, page.getByRole('button', { name: `上传${label}` }))
  await expect(page.getByRole('img', { name: label })).toBeVisible()
}

test('an account without a clinic founds one and orders once it is approved', async ({ page, backend }) => {
  await backend.as('13800000003')
  await page.goto('/#/pages/create/create')
  await page.getByRole('button', { name: '申请创建' }).click()
  const submit = page.getByRole('button', { name: '提交' })
  await submit.click()
  await told(page, '请先输入门诊名称')
  await page.getByPlaceholder('请填写').fill('新门诊')
  await upload(page, '医疗机构许可证')
  // The phone drops the page while the camera is open for the next picture.
  await expect.poll(() => storedFiles(page)).toBe(1)
  await page.reload()
  await expect(page.getByPlaceholder('请填写')).toHaveValue('新门诊')
  await expect(page.getByRole('img', { name: '医疗机构许可证' })).toHaveJSProperty('naturalWidth', 288)
  await submit.dblclick()
  await told(page, '提交成功')
  await expect(page.getByText('机构资质审核中')).toBeVisible()
  const sent = backend.requests.filter(({ path }) => path.includes('/v1/single-auth'))
  expect(sent).toHaveLength(1)
  expect(sent[0].body).toMatchObject({ companyName: '新门诊', businessLicense: '', businessLicenseBase64: '', type: 1 })
  expect(backend.state.certifications.at(-1)!.permitLicense).toMatch(/png$/)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/pages\/create\/create/)

  const application = page.getByRole('button', { name: '查看申请' })
  await expect(application).toBeVisible()
  backend.lab.decideCertification(backend.state.certifications.at(-1)!.id, true)
  await application.click()
  await expect(shown(page).getByText('新门诊')).toBeVisible()
  await expect(page.getByText('机构资质审核中')).toHaveCount(0)
  await expect.poll(() => page.evaluate('localStorage.clinicId')).toBe('"u3"')
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/pages\/account\/account/)
  await expect(shown(page).getByText('新门诊')).toBeVisible()
  await page.getByText('创建病例').click()
  await expect(page.getByText('隐形正畸')).toBeVisible()
  await page.getByText('病例', { exact: true }).click()
  await expect(page.getByText('暂无数据')).toBeVisible()
})

test('whoever signs out leaves no photographed licence on the phone', async ({ page, backend }) => {
  await backend.as('13800000003')
  await page.goto('/#/components/myclinic/myclinic')
  await upload(page, '营业执照许可证')
  await expect.poll(() => storedFiles(page)).toBe(1)
  await page.goto('/#/components/accountSetting/accountSetting')
  await page.getByRole('button', { name: '退出登录' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/login\/login\/login/)
  await expect.poll(() => storedFiles(page)).toBe(0)
})

test('a licence is renewed; pictures that stay are not sent again', async ({ page, backend }) => {
  await backend.as('13800000001', '乙门诊')
  backend.state.clinics[1].licenceExpDate = '20260101'
  const stored = backend.state.certifications.find(({ clinicId }) => clinicId === 'c2')!
  await page.goto('/#/components/myclinic/myclinic')
  await expect(page.getByText('医疗机构许可证已过期')).toBeVisible()

  const submit = page.getByRole('button', { name: '提交' })
  const send = async () => {
    await loseAnswer(page, /single-auth/)
    await submit.click()
    await told(page, '提交成功')
    await expect(submit).toHaveCount(0)
    return backend.requests.findLast(({ path }) => path.includes('/v1/single-auth'))!.body as Record<string, unknown>
  }
  await page.getByRole('button', { name: '编辑' }).click()
  await submit.click()
  await told(page, '数据未修改')
  await upload(page, '医疗机构许可证')
  await upload(page, '营业执照许可证')
  await send()

  backend.lab.decideCertification(backend.state.certifications.at(-1)!.id, false)
  await page.reload()
  await expect(page.getByText('医疗机构许可证不清晰，请重新上传')).toBeVisible()
  await page.getByRole('button', { name: '编辑' }).click()
  await page.getByPlaceholder('请填写').fill('乙门诊二部')
  await page.getByRole('button', { name: '删除营业执照许可证' }).click()
  const body = await send()
  expect(body).toMatchObject({ companyName: '乙门诊二部', businessLicense: '', businessLicenseBase64: '' })
  expect(Object.keys(body)).not.toContain('permitLicense')
  expect(Object.keys(body)).not.toContain('permitLicenseBase64')

  const renewed = backend.state.certifications.at(-1)!
  expect(renewed).toMatchObject({ id: stored.id, clinicId: 'c2', businessLicense: '' })
  const address = (await page.getByRole('img', { name: '医疗机构许可证' }).getAttribute('src'))!
  expect(address).toContain(renewed.permitLicense)
  expect((await page.request.get(address)).headers()['content-type']).toBe('image/png')
  backend.lab.decideCertification(renewed.id, true)
  expect(backend.state.clinics[1]).toMatchObject({
    clinicName: '乙门诊二部',
    licenceExpDate: expect.not.stringMatching('2026'),
  })
})

test('what proves the right to special invoices is handed in once, and stays typed until then', async ({
  page,
  backend,
}) => {
  await backend.as('13800000002')
  await page.goto('/#/components/invoiceQualification')
  const submit = page.getByRole('button', { name: '提交' })
  const fields = { 纳税人识别码: '91AB12', 注册地址: '测试路8号', 注册电话: '0571-88888888', 开户银行: '测试银行' }
  for (const [label, text] of Object.entries(fields)) await page.getByPlaceholder(`请输入${label}`).fill(text)
  await page.getByPlaceholder('请输入银行账户').fill('6222000011112222')
  backend.switches.refuse('/tenant-api/invoiceAuth/submit', { message: '税号有误', times: 1 })
  await submit.click()
  await told(page, '税号有误')
  await expect(page.locator('[aria-busy=true]')).toHaveCount(0)
  await page.getByPlaceholder('请输入纳税人识别码').fill('91AB13')
  await loseAnswer(page, /invoiceAuth\/submit/)
  await submit.click()
  await told(page, '提交成功')
  await expect(page.getByText('正在审核中')).toBeVisible()
  await expect(submit).toHaveCount(0)
  expect(backend.state.invoiceAuths).toMatchObject([{ taxNo: '91AB13', address: '测试路8号' }])
})
