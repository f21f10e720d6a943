import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PAY } from '@/domain/pay/payTypes'
import { PRODUCT } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { writeMessage } from '../../backend/areas/messages'
import { openRework } from '../../backend/core/acceptance'
import { latest, move, newOrder } from '../../backend/core/orders'
import { expect, test } from './fixture'
import { addPhoto, caseOf, loseAnswer, loseLine, press, signIn, tell } from './page'

const OWNER = '13800000004'
const STRANGER = '13800000002'

async function signInOwner(page: Page, clinic = '丁门诊') {
  await signIn(page, OWNER)
  await page.getByText(clinic).click()
  await press(page, '登录')
}

const sent = ({ requests }: Backend, end: string) =>
  requests.filter(({ path }) => path.endsWith(end)).map(({ body }) => body)

test('the price of a rework is read by anybody and paid by its clinic', async ({ page, backend }) => {
  const { orderId, stages } = caseOf(backend, '示例患者巳')
  const stage = stages.at(-1)!
  const [line] = stage.diagnosis!.applianceProduct as object[]
  Object.assign(line, {
    accessoryList: [{ name: '弹簧', price: 40, num: 1 }],
    accessoryNewList: [{ name: '唇弓', price: 15, num: 2 }],
    reworkNewItem: [{ reason: '重新制作', amount: '80' }],
  })
  const sheet = backend.state.sheets.find(({ stageId, kind }) => stageId === stage.id && kind === 9)!
  sheet.price = 11000
  const address = `/#/order/detail/reworkConfirm?dataId=${stage.events.at(-1)!.remark.dataId}&orderType=7`
  const isOpen = () => expect.poll(() => page.url()).toContain(address)

  await page.goto(address)
  await expect(page.locator('.footer')).toContainText('合计：￥110.00')
  await press(page, '立即支付')
  await expect(page.getByText('暂未登录无法操作')).toBeVisible()
  await press(page, '立即登录')
  await signIn(page, STRANGER)
  await isOpen()
  await press(page, '立即支付')
  await expect(page.getByText('病例不属于当前账号')).toBeVisible()
  await press(page, '切换登录账号')
  await signInOwner(page)
  await isOpen()
  await press(page, '立即支付')
  await expect(page).toHaveURL(
    new RegExp(`confirmOrder/index\\?orderType=priceDifference&type=7&orderId=${orderId}&payInfoId=${sheet.payInfoId}`),
  )
  sheet.choice.payType = PAY.transfer
  await page.goBack()
  await press(page, '汇款账户')
  await press(page, '确定')
  await press(page, '立即支付')
  await press(page, '提交')
  await page.getByRole('checkbox', { name: '余额支付' }).click()
  await press(page, '立即支付')
  await page.getByPlaceholder('请输入支付密码').fill('123456')
  await press(page, '确认')
  await press(page, '确定')
  await expect(page).toHaveURL(/order\/detail\/index/)
  await page.goto(address)
  await expect(page.getByText('订单已完成支付~')).toBeVisible()
  await expect(page.getByRole('button', { name: '立即支付' })).toHaveCount(0)
})

test('the form of a removable denture opens after a sign-in', async ({ page, backend }) => {
  const order = caseOf(backend, '示例患者未')
  openRework(latest(backend, order), { images: order.stages[0].images })
  backend.lab.step(order.orderId, '返工报价')
  const { dataId } = order.stages.at(-1)!.events.at(-1)!.remark
  await page.goto(`/#/order/detail/reworkConfirm?dataId=${dataId}&orderType=9`)
  await signInOwner(page)
  await expect(page.getByText('修复牙位：14、15')).toBeVisible()
  await expect(page.locator('.footer')).toContainText('合计：￥80.50')
})

test('shape and colour are answered in words from a link, and the order waits for less', async ({ page, backend }) => {
  await backend.as(OWNER)
  const { orderId } = caseOf(backend, '示例患者丑')
  const answer = { content: '偏黄', image: '', createTime: '2027-01-02 10:00:00' }
  writeMessage(backend, { id: 91, orderId, type: 4, answer })
  writeMessage(backend, { id: 92, orderId, type: 4 })
  writeMessage(backend, { id: 93, orderId, type: 3 })
  writeMessage(backend, { id: 94, orderId, type: 1 })

  await page.goto(`/#/order/detail/index?orderId=${orderId}&type=home`)
  const badge = page.getByRole('button', { name: /^生产沟通/ })
  await expect(badge).toHaveText(/2$/)
  await badge.click()
  const waiting = page.getByRole('tab', { name: '待处理' })
  await expect(waiting).toHaveText(/2$/)

  await page.goto('/#/order/detail/formConfirm?prodCommId=91')
  await expect(page.getByText('形态颜色沟通')).toBeVisible()
  await press(page, '反馈生产')
  await press(page, '确认')
  await expect(page.getByText('请输入反馈内容')).toBeVisible()
  await page.getByPlaceholder('其他情况描述限制200字以内').fill('再白一点')
  // An accidental tap beside the sheet costs nothing.
  await page.mouse.click(180, 20)
  await press(page, '反馈生产')
  await loseLine(page, /feedback$/)
  await press(page, '确认')
  await expect(page.getByText('网络请求失败，请先检测网络！')).toBeVisible()
  await page.context().setOffline(false)
  await press(page, '确认')
  await tell(page, '上次已提交成功，本次未重复提交')
  expect(sent(backend, '/feedback')).toEqual([{ id: 92, content: '再白一点', feedbackImage: '' }])
  await expect(page.getByText('形态颜色【已反馈】')).toHaveCount(2)
  await expect(page.getByRole('button', { name: '反馈生产' })).toHaveCount(0)

  await press(page, '查看订单详情 >')
  await expect(badge).toHaveText(/1$/)
  await badge.click()
  await expect(waiting).toHaveText(/1$/)
  const cards = page.locator('.page-layer').last().locator('.card')
  await expect(cards.filter({ hasText: '再白一点' })).toContainText('发货已反馈')

  // A notice is confirmed without a word; the first answer gets lost on its way back.
  await waiting.click()
  await expect(cards).toHaveCount(1)
  await loseAnswer(page, /feedback$/)
  await press(page, '确认')
  await expect(page.getByText('再次确认，我已知晓！')).toBeVisible()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('暂无数据')).toBeVisible()
  await expect(waiting).toHaveText('待处理')
})

test('who is sent a question confirms it once the case is theirs', async ({ page, backend }) => {
  const { orderId } = caseOf(backend, '示例患者丑')
  writeMessage(backend, { id: 9, orderId, type: 4 })
  await page.goto('/#/order/detail/formConfirm?prodCommId=9')
  await expect(page.getByText('形态颜色【待确认】')).toBeVisible()
  await press(page, '确认发货')
  await expect(page.getByText('暂未登录无法操作')).toBeVisible()
  await press(page, '立即登录')
  await signIn(page, STRANGER)
  await press(page, '确认发货')
  await expect(page.getByText('病例不属于当前账号')).toBeVisible()
  await expect(page.getByRole('button', { name: '切换门诊' })).toHaveCount(0)
  await press(page, '切换登录账号')
  await signInOwner(page, '戊门诊')
  await press(page, '确认发货')
  await press(page, '切换门诊')
  await press(page, '丁门诊')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await press(page, '确认发货')
  await expect(page.getByText('确认形态和颜色没有问题，可以发货？')).toBeVisible()
  await press(page, '确认')
  await expect(page.getByText('操作成功')).toBeVisible()
  expect(sent(backend, '/feedback')).toEqual([{ id: 9 }])
  await expect(page.getByRole('button', { name: '确认发货' })).toHaveCount(0)
  await page.goto(`/#/order/detail/productCommunication?orderId=${orderId}`)
  await expect(page.getByText('发货已确认')).toBeVisible()
})

/** A crown on an implant whose abutments the dentist has to judge. */
function withAbutments(backend: Backend) {
  const order = newOrder(backend, 'c4', PRODUCT.denture, 'u4')
  const { orderId } = order
  const at = latest(backend, order)
  const implants = [{ position: '36', implantSystem: '示例种植系统', adapterInfo: { adapterModel: 'RC 4.5' } }]
  at.stage.images = { produceRequirement: JSON.stringify({ implants }) }
  move(at, STATUS.submitted)
  for (const label of ['通过', '基台选型', '送选型']) backend.lab.step(orderId, label)
  return { orderId, at }
}

test('abutments are sent back with a reason and photos, and confirmed once they are right', async ({
  page,
  backend,
}) => {
  await backend.as(OWNER)
  const { orderId, at } = withAbutments(backend)
  await page.goto(`/#/order/detail/index?orderId=${orderId}&type=home`)

  await press(page, '查看基台型号')
  await expect(page.getByText('RC 4.5')).toBeVisible()
  await press(page, '反馈')
  await page.getByPlaceholder('请输入反馈原因').fill('穿龈太高')
  await addPhoto(page, page.getByRole('button', { name: '照片' }).last())
  await press(page, '确认')
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('反馈成功')).toBeVisible()
  await expect(page.getByText('穿龈太高')).toBeVisible()
  const dataId = at.stage.events.at(-1)!.remark.dataId
  expect(sent(backend, '/analog-audit')).toEqual([
    { dataId, auditStatus: false, feedbackReason: '穿龈太高', feedbackImages: expect.stringMatching(/^[^;]+;$/) },
  ])

  backend.lab.step(orderId, '送选型')
  await page.reload()
  await press(page, '查看基台型号')
  await press(page, '确认基台')
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('基台确认成功')).toBeVisible()
  await expect(page.getByRole('button', { name: '确认基台' })).toHaveCount(0)
  await expect(page.locator('.status').last()).toHaveText('已确认')
})

test('an answer about abutments that comes after the page was left still reaches the order', async ({
  page,
  backend,
}) => {
  await backend.as(OWNER)
  await page.goto(`/#/order/detail/index?orderId=${withAbutments(backend).orderId}&type=home`)
  await press(page, '查看基台型号')
  const free = backend.switches.hang(/analog-audit$/)
  await press(page, '确认基台')
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  await page.getByRole('button', { name: '返回' }).last().click()
  const status = page.locator('.status').last()
  await expect(status).toHaveText('待确认')
  free()
  await expect(status).toHaveText('已确认')
})

test('abutments are confirmed once, also where the line is lost and the app begins anew', async ({ page, backend }) => {
  await backend.as(OWNER)
  await page.goto(`/#/order/detail/index?orderId=${withAbutments(backend).orderId}&type=home`)
  await press(page, '查看基台型号')
  const confirm = async () => {
    await press(page, '确认基台')
    await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  }
  await loseLine(page, /analog-audit$/)
  await confirm()
  await expect(page.getByText('网络请求失败，请先检测网络！')).toBeVisible()
  await page.context().setOffline(false)
  await page.reload()
  await confirm()
  await tell(page, '上次已提交成功，本次未重复提交')
  await expect(page.locator('.status').last()).toHaveText('已确认')
  expect(sent(backend, '/analog-audit')).toHaveLength(1)
})

test('memos are written, changed and deleted; only a word throws away what was typed', async ({ page, backend }) => {
  await backend.as(OWNER)
  const { orderId } = caseOf(backend, '示例患者丑')
  await page.goto(`/#/order/detail/orderRemark?orderId=${orderId}`)
  await expect(page.getByText('暂无数据')).toBeVisible()
  const field = page.getByPlaceholder('请填写病例备忘录内容')
  await press(page, '添加备注')
  await press(page, '保存')
  await expect(page.getByText('请填写备忘录内容！')).toBeVisible()
  await field.fill('金属过敏')
  await page.mouse.click(180, 20)
  await expect(field).toHaveValue('金属过敏')
  await press(page, '取消')
  await press(page, '添加备注')
  await expect(field).toHaveValue('')
  await field.fill('对金属过敏')
  await loseLine(page, /order-remark$/)
  await press(page, '保存')
  await expect(page.getByText('网络请求失败，请先检测网络！')).toBeVisible()
  await page.context().setOffline(false)
  await field.fill('对多种金属过敏')
  await press(page, '保存')
  await expect(page.getByText('备忘录成功')).toBeVisible()
  expect(backend.state.memos).toMatchObject([{ remark: '对多种金属过敏' }])

  // Each keeps its own words while another one is looked at.
  for (const [memo, before, words] of [
    ['添加备注', '', '复诊改期'],
    ['修改', '对多种金属过敏', '对镍过敏'],
    ['添加备注', '复诊改期', '复诊改期'],
  ]) {
    await press(page, memo)
    await expect(field).toHaveValue(before)
    await field.fill(words)
    await page.goBack()
    await expect(field).toBeHidden()
  }
  await press(page, '修改')
  await expect(field).toHaveValue('对镍过敏')
  await press(page, '保存')
  await expect(page.getByText('保存备忘录成功')).toBeVisible()
  await expect(page.getByText('对多种金属过敏')).toHaveCount(0)
  await press(page, '删除')
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('暂无数据')).toBeVisible()
})
