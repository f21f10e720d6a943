import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { h, reactive } from 'vue'
import { modals, toast } from '@/host/feedback'
import ApplianceCard from '@/common/products/ApplianceCard.vue'
import { fittingAccessories, trayColors, usedCategories } from '@/domain/applianceCatalogue'
import type { OrderType } from '@/domain/products'
import type { ApplianceCatalogue } from '@/domain/records/brand'
import type { ApplianceLine } from '@/domain/records/diagnosis'
import { offeredAppliances, offeredChildProducts } from '@/routes/create/invisiblePages/component/combined/catalogue'
import { limitText, productLimit } from '@/routes/create/invisiblePages/component/combined/productLimit'
import { useProductChoice } from '@/routes/create/invisiblePages/component/combined/useProductChoice'
import { showOnPage } from '../common/phonePage'

describe('how many products go with a case', () => {
  const entry = (orderType: OrderType, num: unknown, isEnabled = true) => ({ orderType, isEnabled, num: num as number })
  it.each([
    [undefined, 999],
    [[], 999],
    [[entry(8, 2)], 999],
    [[entry(7, 5, false), entry(7, 3)], 3],
    [[entry(7, 0)], 999],
    [[entry(7, -1)], 999],
    [[entry(7, '2')], 999],
  ])('%j allows %i appliances', (combinateTreatList, limit) => {
    expect(productLimit({ combinateTreat: { combinateTreatList } }, 7)).toBe(limit)
  })

  it.each([
    [3, [{ num: 1 }, { num: 0 }, {}], '至多选择3个产品，还可添加2个'],
    [1, [{ num: 1 }, { num: 1 }], '至多选择1个产品，还可添加0个'],
  ])('of %i, %j leaves: %s', (limit, products, text) => {
    expect(limitText(limit, products)).toBe(text)
  })

  it('refuses one too many, and takes another once one is given back', () => {
    const { products, offer, choose, toggle } = useProductChoice<{ id: number; num?: number }>(() => 3)
    offer([{ id: 1 }, { id: 2, num: 0 }, { id: 3 }], 1)
    products.value.forEach(choose)
    expect(products.value).toEqual([{ id: 1, num: 1 }, { id: 2, num: 1 }, { id: 3 }])
    expect(toast.value?.text).toBe('当前最多可添加3个产品')
    choose(products.value[0])
    toggle(products.value[1])
    toggle(products.value[2])
    expect(products.value.map(({ num }) => num)).toEqual([1, 0, 1])
  })
})

const accessory = (name: string, more = {}) => ({ name, price: 1, enable: true, dental: [0], ...more })
const brands: (ApplianceCatalogue & { brandId: number })[] = [
  {
    brandId: 9,
    product: [{ id: 1, name: '扩弓器', price: 480, appliType: [1] }],
    accessory: [
      accessory('弹簧'),
      accessory('唇弓', { enable: false }),
      accessory('带环', { dental: [1, 2] }),
      accessory('舌簧'),
    ],
    trayColor: [
      { id: 1, name: '蓝', enable: true },
      { id: 2, name: '红', enable: false },
      { id: 3, name: '绿', enable: true, series: ['标准'] },
    ],
  },
  {
    brandId: 10,
    accessory: [accessory('弹簧', { price: 2 })],
    trayColor: [{ id: 1, name: '天蓝', colorImg: 'a.png', enable: true }],
  },
]

describe('what the catalogue offers', () => {
  it.each([
    [0, ['弹簧', '唇弓', '带环'], [['弹簧', 2]]],
    [1, ['弹簧', '唇弓', '带环'], [['带环', 1]]],
    [null, ['弹簧'], []],
    [0, undefined, []],
  ])('accessories for the jaw %s out of %j', (dentalJaw, applicableAcce, expected) => {
    expect(fittingAccessories(brands, { dentalJaw, applicableAcce }).map(({ name, price }) => [name, price])).toEqual(
      expected,
    )
  })

  it('the categories of its products, however deep they are listed', () => {
    const [spring, plate, other] = ['扩弓', '导板', '其他'].map((label, value) => ({ label, value }))
    expect(usedCategories([spring, plate, other], [{ appliType: [[0]] }, { appliType: [1] }, {}])).toEqual([
      spring,
      plate,
    ])
  })

  it('each colour once, with its newest name', () => {
    expect(trayColors(brands)).toEqual([
      { id: 1, name: '天蓝', colorImg: 'a.png' },
      { id: 3, name: '绿' },
    ])
    const unnumbered = ['蓝', '绿', '蓝'].map((name) => ({ name, enable: true }))
    expect(trayColors([{ trayColor: unnumbered }]).map(({ name }) => name)).toEqual(['蓝', '绿'])
  })

  it('an appliance with everything still to be chosen', () => {
    expect(offeredAppliances(brands)).toEqual([
      {
        ...brands[0].product![0],
        ...{ brandId: 9, brandName: 9, selId: '9_1', num: 0, dentalJaw: null, accessory: 0, accessoryList: [] },
        rubberTrayColor: { id: '', name: '', colorImg: '' },
      },
    ])
  })

  it("children's products in the catalogue's order, those of the case as they stand there", () => {
    const [a, b, old] = ['A', 'B', '旧'].map((productName, id) => ({ id, productName }))
    expect(
      offeredChildProducts(
        [a, b],
        [
          { ...old, num: 1 },
          { ...b, num: 1, specName: '小号' },
        ],
      ),
    ).toEqual([
      { ...a, num: 0 },
      { ...b, num: 1, specName: '小号' },
      { ...old, num: 1 },
    ])
  })
})

describe('the number of an accessory', () => {
  beforeEach(() => void vi.useFakeTimers())
  afterEach(() => void vi.useRealTimers())

  it('falls to 1 while minus is held; only a tap of its own asks whether to remove it', async () => {
    const line = reactive<ApplianceLine>({
      id: 1,
      name: '扩弓器',
      price: 1,
      accessoryList: [{ name: '弹簧', price: 1, num: 3 }],
    })
    await showOnPage(() => h(ApplianceCard, { line, brands, onChange: (news: object) => Object.assign(line, news) }))
    const minus = document.querySelector<HTMLElement>('[aria-label="减少"]')!
    const hold = async (time: number) => {
      minus.dispatchEvent(new Event('pointerdown'))
      await vi.advanceTimersByTimeAsync(time)
      minus.dispatchEvent(new Event('pointerup'))
      minus.click()
      await vi.advanceTimersByTimeAsync(0)
    }
    await hold(2000)
    expect(line.accessoryList?.[0].num).toBe(1)
    expect(modals).toHaveLength(0)

    await hold(50)
    expect(modals[0].content).toBe('移除将清空已填写项目，确认移除？')
    modals[0].answer(false)
    await vi.advanceTimersByTimeAsync(0)
    expect(line.accessoryList).toHaveLength(1)
    await hold(50)
    modals[0].answer(true)
    await vi.advanceTimersByTimeAsync(0)
    expect(line.accessoryList).toEqual([])
  })
})
