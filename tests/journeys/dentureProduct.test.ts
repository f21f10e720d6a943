import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { DentureBrand, ProductSetting } from '@/domain/records/brand'
import type { ImageRecord } from '@/domain/records/image'
import { toRecord } from '@/utils/records'
import type { Backend } from '../../backend/area'
import { findFile } from '../../backend/core/files'
import { latest, move, newOrder } from '../../backend/core/orders'
import { type Sheet, newSheet } from '../../backend/core/sheets'
import { sampleBridge } from '../../backend/samples/denture'
import { expect, test } from './fixture'
import { addPhoto, button, card, step, tell, tooth } from './page'

const WIZARD = '/#/create/dentureTeeth/create'
const API = '/tayuline-api'

const crown = (texture: string, products: string, price: number, more: Partial<ProductSetting> = {}) => ({
  ...{ series: '经典版', texture, products, price, enable: true, enableType: [1] },
  ...more,
})

const catalogue = (): DentureBrand[] => [
  {
    ...{ id: 1, brandName: '棠岳', series: ['经典版'], porcelainCost: 30, grindCost: 50, subsDeposit: 100 },
    brandRights: { markUp: { markUpNum: 2, percentage: 10 } },
    settings: [
      crown('甲', '氧化锆全瓷冠', 205, { enableType: [1, 2], implantAddPrice: 80, hasPorcelain: true, cutting: true }),
      crown('乙', '瓷贴面', 300),
      crown('丙', '钴铬烤瓷冠', 90),
    ],
    implant: [
      {
        ...{ type: 'Q', system: 'Q1', price: 400, hasAnalog: true, enable: true, series: [] },
        adapterInfo: [{ adapterSeries: 'S', adapterModel: 'M' }],
      },
    ],
    postCore: [
      { material: '锆', product: '桩核一体冠', price: 350, hasPorcelain: true, enable: true, series: ['经典版'] },
    ],
  },
  { id: 2, brandName: 'vazu', series: ['V1'], settings: [crown('丁', '全瓷冠', 500, { series: 'V1' })] },
]

const line = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) }).last()

/** What the app has sent to a path, in its order. */
const sent = ({ requests }: Backend, path: string) =>
  requests.filter((one) => one.method === 'POST' && one.path === API + path).map(({ body }) => body)

/** The image record that was saved last, its texts read. */
function saved(backend: Backend) {
  const record = sent(backend, '/image/image/save').at(-1) as ImageRecord
  return { ...record, ...toRecord(record.produceRequirement), dentureInfo: toRecord(record.dentureInfo) }
}

test.beforeEach(async ({ backend }) => {
  backend.state.brands[2] = catalogue()
  await backend.as('13800000002')
})

test('a bridge gets its product, porcelain and shades, and keeps its price when the product grows dearer', async ({
  page,
  backend,
}) => {
  await page.goto(WIZARD)
  for (const number of [13, 12, 11]) await tooth(page, number).click()
  for (const number of [13, 12]) await tooth(page, number, 'isConjoined').click()
  const crowns = card(page, '设计单详情')
  await expect(crowns.getByRole('heading', { level: 4 })).toHaveText('连冠 13-12-11')

  await line(page, '产品型号').click()
  await expect(page).toHaveURL(/teethDetail\?type=tableData&isUnpaid=true$/)
  // The phone has thrown the pages away meanwhile.
  await page.reload()
  await line(page, '产品型号').click()
  await expect(page.getByRole('radio', { name: '甲' })).toContainText(/￥205\.00\s*￥226\.00/)
  await page.getByRole('radio', { name: '甲' }).click()
  await button(page, '确认当前牙位').click()
  await expect(crowns).toContainText(/产品金额：￥678\.00\s*上瓷：￥90\.00\s*小计：￥768\.00/)
  await expect(page.getByText('合计金额：')).toHaveText('合计金额：￥768.00')
  await page.getByRole('checkbox', { name: '13' }).click()
  await expect(page.getByText('合计金额：')).toHaveText('合计金额：￥738.00')
  await expect(crowns).toContainText('前牙不上瓷影响美观度')

  await line(page, '牙色').click()
  await button(page, '2M2').click()
  await button(page, '3M2').click()
  await button(page, '确认当前牙位').click()
  await tell(page, '11号牙位颜色未选择')
  await button(page, '同步连冠牙位').click()
  await expect(page.getByText('确认同步连冠牙位？')).toBeVisible()
  await button(page, '确定').click()
  const shade = '颈:3M2/切:2M2'
  await expect(line(page, '牙色')).toContainText(`VITA 29色13：${shade}12：${shade}11：${shade}`)

  await button(page, '下一步').click()
  await expect(page.getByText('频泰口扫')).toBeVisible()
  const { orderId } = backend.state.orders.at(-1)!
  expect(sent(backend, '/order/save')).toMatchObject([{ orderId, brandId: 1, brandSerie: '经典版' }])
  expect(saved(backend)).toMatchObject({
    orderId,
    dentureInfo: { orderProperty: '常规', dentalIssues: '' },
    dentures: [
      {
        ...{ position: '13-12-11', count: 3, price: 205, porcelainTeeth: [12, 11] },
        color: { 13: 'V29-3M2/2M2', 12: 'V29-3M2/2M2', 11: 'V29-3M2/2M2' },
      },
    ],
  })

  ;(backend.state.brands[2][0] as DentureBrand).settings![0].price = 215
  await page.goto(`${WIZARD}?orderId=${orderId}`)
  await line(page, '产品型号').waitFor()
  await page.reload()
  await expect(page.getByText('合计金额：')).toHaveText('合计金额：￥738.00')
  await line(page, '产品型号').click()
  await button(page, '确认当前牙位').click()
  await tell(page, '请选择产品型号')
})

test('a post-core stands alone, or under a crown that is asked for', async ({ page, backend }) => {
  await page.goto(WIZARD)
  await tooth(page, 26).click()
  const crowns = card(page, '设计单详情')
  await expect(crowns).toBeVisible()
  await tooth(page, 26, 'isPostCore').click()
  await expect(crowns).toBeHidden()
  const chip = card(page, '确认桩核上部需要制作牙冠的牙位').getByRole('button')
  await chip.click()
  await expect(crowns.getByRole('heading', { level: 4 })).toHaveText('单冠 26')
  await chip.click()
  await expect(crowns).toBeHidden()

  await line(page, '产品型号').click()
  await page.getByRole('radio', { name: '锆' }).click()
  await button(page, '确认当前牙位').click()
  await expect(chip).toBeHidden()
  await expect(line(page, '设计要求')).toBeVisible()
  await expect(page.getByRole('radio', { name: '不上瓷：' })).toBeChecked()
  await expect(page.getByText('手柄')).toBeHidden()

  await button(page, '下一步').click()
  await tell(page, '26牙位桩核颜色未选择')
  await line(page, '牙色').click()
  await button(page, '2M2').click()
  await button(page, '确认当前牙位').click()
  await button(page, '下一步').click()
  await expect(page.getByText('频泰口扫')).toBeVisible()
  expect(saved(backend)).toMatchObject({
    ...{ dentures: [], postSubs: null, dentureInfo: { orderProperty: '种植' } },
    postCore: [{ position: '26', texture: '锆', color: { 26: 'V29-2M2' } }],
  })
  await button(page, '上一步').click()
  await expect(page.getByRole('radio', { name: '常规' })).toBeChecked()

  // Taken away, it must not be sent off with the case.
  await tooth(page, 26).click()
  await step(page, '预览提交').click()
  await expect(button(page, '设计单详情')).toBeVisible()
  expect(saved(backend)).toMatchObject({ dentures: [], postCore: [] })
})

test('veneers take the common product, one shade for all, and want photos and a reason', async ({ page, backend }) => {
  await page.goto(WIZARD)
  await page.getByRole('radio', { name: '仅贴面' }).click()
  await tooth(page, 11).click()
  await line(page, '产品型号').click()
  await expect(page.getByRole('radio')).toHaveText([/乙/])
  await button(page, '设置常用产品').click()
  await page.getByRole('radio', { name: '瓷贴面(乙)' }).click()
  await button(page, '确认常用产品').click()
  await page.getByRole('radio', { name: /常用.*￥300/ }).click()
  expect(sent(backend, '/brand-product/common/add')).toEqual([
    { type: 4, series: '经典版', brandId: 1, productName: '乙;瓷贴面' },
  ])
  await button(page, '确认当前牙位').click()
  await button(page, '前牙3-3').click()
  const crowns = card(page, '设计单详情')
  await expect(crowns.getByText('乙(瓷贴面)')).toHaveCount(12)
  await expect(page.getByText('合计金额：')).toHaveText('合计金额：￥3600.00')

  await line(page, '牙色').click()
  await button(page, '2M2').click()
  await button(page, '同步所有牙位').click()
  await button(page, '确定').click()
  await expect(crowns.getByText('：2M2')).toHaveCount(12)
  await button(page, '下一步').click()
  await tell(page, '请选择牙齿问题')
  await page.getByRole('checkbox', { name: '氟斑牙' }).click()
  await button(page, '下一步').click()
  await tell(page, '请上传比色图照片')

  const photos = card(page, '比色图上传')
  await addPhoto(page, photos.getByRole('button', { name: '照片' }))
  await button(page, '下一步').click()
  const reminder = page.getByRole('dialog', { name: '牙冠制作提醒' })
  await expect(reminder).toContainText('单冠：11、13、12')
  await button(page, '继续编辑').click()
  await expect(reminder).toBeHidden()
  expect(sent(backend, '/image/image/save')).toEqual([])
  await button(page, '下一步').click()
  await button(page, '确认无误').click()
  await expect(page.getByText('频泰口扫')).toBeVisible()
  expect(saved(backend)).toMatchObject({
    dentureInfo: { orderProperty: '仅贴面', dentalIssues: '氟斑牙' },
    colorimetric: [expect.any(String)],
  })
})

test("a crown of the partner's brand makes the case one of that brand, which has crowns alone", async ({
  page,
  backend,
}) => {
  await page.goto(WIZARD)
  await tooth(page, 11).click()
  await line(page, '产品型号').click()
  await page.getByRole('radio', { name: '丁' }).click()
  await button(page, '确认当前牙位').click()
  await tooth(page, 11, 'isPostCore').click()
  await expect(page.getByText('选择桩核切换将清空vazu牙位信息')).toBeVisible()
  await button(page, '取消').click()
  await step(page, '预览提交').click()
  await tell(page, '已为您自动暂存')
  expect(sent(backend, '/order/save')).toMatchObject([{ brandId: 2, brandSerie: 'V1' }])
  await step(page, '产品信息').click()
  await expect(line(page, '产品型号')).toContainText('丁(全瓷冠)')
  await expect(page.getByRole('radio', { name: '种植' })).toBeHidden()
  await expect(tooth(page, 11, 'isPostCore')).toBeHidden()
})

test('implants are filled in one by one or all at once, and a refused save leads to what is missing', async ({
  page,
  backend,
}) => {
  const adapterInfo = ['M1', 'M2'].map((adapterModel) => ({ adapterSeries: 'S', adapterModel }))
  Object.assign((backend.state.brands[2][0] as DentureBrand).implant![0], { adapterInfo })
  await page.goto(WIZARD)
  await page.getByRole('radio', { name: '种植' }).click()
  for (const number of [16, 26]) {
    await tooth(page, number).click()
    await tooth(page, number, 'isExplant').click()
  }
  const implants = card(page, '种植系统详情')
  await implants.getByRole('radio', { name: '使用棠岳替代体' }).click()
  await implants.getByRole('button', { name: '收起' }).click()
  await line(page, '植体品牌').click()
  await page.getByRole('radio', { name: 'Q1' }).click()
  await button(page, '同步所有牙位').click()
  await button(page, '确定').click()
  await expect(implants).toContainText(/单价：￥400\.00\s*押金：￥100\.00\s*小计：￥500\.00/)
  await expect(page.getByText('合计金额：')).toHaveText('合计金额：￥1000.00')

  await line(page, '固位方式').click()
  await page.getByRole('radio', { name: '由设计师决定' }).click()
  await button(page, '确认当前牙位').click()
  await line(page, '种植系统').click()
  await button(page, '同步所有牙位').click()
  await tell(page, '请选择种植系统')
  await page.getByRole('radio', { name: 'M2' }).click()
  await button(page, '同步所有牙位').click()
  await button(page, '确定').click()
  await button(page, '下一步').click()
  await tell(page, '26牙位固位方式未选择')
  await expect(implants.getByRole('heading', { level: 4 })).toHaveText('牙位 26')
  await expect(line(page, '种植系统')).toContainText('型号：M2')
})

test('a crown is designed as the clinic prefers, and a new preference leaves the others alone', async ({
  page,
  backend,
}) => {
  const content = { 2: 1, 4: 1, 7: 0, 8: 0, scanRod: '频泰' }
  const { clinicId } = backend.state.clinics.find(({ clinicName }) => clinicName === '丙门诊')!
  backend.state.preferences.push({ id: 7, clinicId, orderType: PRODUCT.denture, content })
  await page.goto(WIZARD)
  await tooth(page, 11).click()
  await expect(line(page, '设计要求')).toContainText('咬合关系：正常 0.3mm；缺牙区：卫生桥；')
  await expect(page.getByRole('radio', { name: '确认3D方案后再生产' })).toBeChecked()
  await expect(page.getByRole('radio', { name: '我确认后再发货' })).toBeChecked()

  await line(page, '设计要求').click()
  await page.getByRole('radio', { name: '紧 0.1mm' }).click()
  await button(page, '设为默认选项').click()
  await button(page, '确定').click()
  await tell(page, '已为您设置默认选项')
  const [{ preferences }] = sent(backend, '/preference/edit') as { preferences: { content: string }[] }[]
  expect(preferences).toMatchObject([{ id: 7, orderType: PRODUCT.denture }])
  expect(JSON.parse(preferences[0].content)).toMatchObject({ ...content, 2: 2 })
})

/** Refused at first; then it needs its time, as on a phone. */
const fakeMicrophone = () => {
  let refused = false
  navigator.mediaDevices.getUserMedia = async () => {
    if (!refused) {
      refused = true
      throw new DOMException('', 'NotAllowedError')
    }
    await new Promise((resolve) => setTimeout(resolve, 1000))
    const audio = new AudioContext()
    const sound = audio.createMediaStreamDestination()
    const tone = audio.createOscillator()
    tone.connect(sound)
    tone.start()
    return sound.stream
  }
}

test('a spoken requirement goes whole along with the case, which is not saved without it', async ({
  page,
  backend,
}) => {
  await page.addInitScript(fakeMicrophone)
  await page.goto(WIZARD)
  await tooth(page, 11).click()
  await button(page, '去录音').click()
  await button(page, '我知道了').click()
  await button(page, '去录音').click()
  const panel = page.getByRole('dialog', { name: '录音' })
  await panel.getByRole('button').hover()
  await page.mouse.down()
  await expect(panel).toContainText('00:01')
  await page.mouse.up()
  await expect(button(page, '播放')).toBeVisible()

  backend.switches.refuse(/uploadFile/, { times: 1 })
  await button(page, '暂 存').click()
  await tell(page, '语音文件上传中，请稍后重试！')
  expect(sent(backend, '/image/image/save')).toEqual([])
  await button(page, '暂 存').click()
  await tell(page, '暂存成功')
  const [note] = saved(backend).imageInfoList!
  expect(note).toMatchObject({ photoName: 'requirementVoice', url: expect.stringMatching(/_1\.mp3$/) })
  const aSecond = 96_000 / 8
  expect(findFile(backend, `obs/${note.url}`)!.bytes.length).toBeGreaterThan(aSecond * 0.9)
})

test('nothing is saved over products that could not be read', async ({ page, backend }) => {
  backend.switches.refuse(/GET .*image\/image/)
  await page.goto(WIZARD)
  await expect(button(page, '重新加载')).toBeVisible()
  await button(page, '暂 存').click()
  await expect(button(page, '重新加载')).toBeVisible()
  expect(sent(backend, '/image/image/save')).toEqual([])
  backend.switches.clear()
  await button(page, '重新加载').click()
  await expect(tooth(page, 21)).toBeVisible()
})

test('a case that was paid once is read here, and never saved', async ({ page, backend }) => {
  const order = newOrder(backend, 'c3', PRODUCT.denture)
  move(latest(backend, order), STATUS.incomplete)
  Object.assign(order.info, { orderType: PRODUCT.denture, brandId: 1, brandSerie: '经典版' })
  const dentures = [{ ...sampleBridge().dentures[0], color: null }]
  order.stages[0].images = { produceRequirement: JSON.stringify({ ...sampleBridge(), dentures }) }
  const { orderId, clinicId } = order
  newSheet(backend, { orderId, clinicId, kind: 5, paid: { time: '2026-05-06 10:30:00' } as Sheet['paid'] })
  await page.goto(`${WIZARD}?orderId=${orderId}`)
  await step(page, '产品信息').click()
  await expect(line(page, '产品型号')).toBeDisabled()
  await tooth(page, 21).click({ force: true })
  await expect(page.getByText('合计金额：')).toHaveText('合计金额：￥678.00')
  const saves = sent(backend, '/image/image/save').length
  await button(page, '下一步').click()
  await expect(page.getByText('频泰口扫')).toBeVisible()
  expect(sent(backend, '/image/image/save')).toHaveLength(saves)
})
