import type { HomeContent, HomePopup, MallContent, SearchHit, SearchKind } from '@/api/home'
import type { HomeButton } from '@/domain/homeTab'
import type { RecommendedItem } from '@/domain/shop/recommended'
import { toYuan } from '@/utils/money'
import { type Ask, type State, defineArea, page, refuse, reply } from '../area'
import { goodsKinds } from '../samples/goods'
import { caseRow, findCases } from './cases'
import { labCatalogue } from './labProducts'
import { unsentModels } from './modelSend'
import { waitingPlans } from './planViews'
import { inProduction } from './productionLists'
import { shopOrderStatus } from './shopOrders'

/** How an employee has arranged the home tab and the create entries: ids joined by ",". */
interface HomeChoice {
  userId: string
  clinicId: string
  moduleNum: string
  orderNum: string
}

declare module '../area' {
  interface State {
    homeChoices: HomeChoice[]
    popups: HomePopup[]
    hotWords: { title: string; url: string }[]
  }
}

const everyModule = '1,2,3,4,5'

/** The shortcuts of the home tab, each with the file of its icon. */
const buttons: HomeButton[] = [
  {
    label: '模型邮寄',
    url: '/components/mailimodel/mailimodel',
    icon: 'btn_model.png',
    markersName: 'modelSendCount',
  },
  { label: '生产中', url: '/components/received/received', icon: 'btn_topay.png', markersName: 'producing' },
  {
    label: '确认方案',
    url: '/components/programme/programme',
    icon: 'btn_confirmcase.png',
    markersName: 'orderProgramWaitConfirm',
  },
  { label: '营销海报', url: '/components/makePoster/makePoster', icon: 'home_share.png' },
  { label: '演示病例', url: '/components/videoArticle/sampleCase', icon: 'btn_democase.png' },
  { label: '余额充值', url: '/components/clinicData/recharge', icon: 'btn_todo.png', multi: true },
  { label: '暂存病例', url: '/components/stagingbox/stagingbox', icon: 'btn_stagebox.png' },
  { label: '测量分析', url: '/components/webview/index', icon: 'btn_analys.png', web: true },
  { label: '棠岳学堂', url: '/components/school/school', icon: 'btn_school.png' },
  { label: '积分商城', url: '/components/pointsMall/pointsMalls?type=homepage', icon: 'btn_pointmall.png' },
]

const tags = [
  { id: 1, title: '临床技巧' },
  { id: 2, title: '新品' },
  { id: 3, title: '口腔护理' },
]

/** Over the shop's wall. */
const shopTags = goodsKinds.map((title, index) => ({ id: index + 1, title }))

const shopButtons = [
  {
    ...{ label: '商城订单', url: '/shoppingMall/orderList?type=shoppingMall', icon: 'btn_mallorder.png' },
    markersName: 'orderCount',
  },
  {
    ...{ label: '购物车', url: '/shoppingMall/shoppingCart?type=shoppingMall', icon: 'btn_cart.png' },
    markersName: 'cartCount',
  },
  { label: '领券', url: '/components/receiveCoupon/receiveCoupon?type=shoppingMall', icon: 'btn_coupon.png' },
  { label: '积分商城', url: '/components/pointsMall/pointsMalls?type=shoppingMall', icon: 'btn_pointmall.png' },
  { label: '专票信息', url: '/components/invoiceQualification?type=shoppingMall', icon: 'btn_invoice.png' },
]

/** What waits for the clinic in the shop; nothing for visitors. */
function shopCounts({ backend, state, token }: Ask): Record<string, number> {
  const clinicId = state.signIns.get(token)?.clinicId
  const orders = state.shopOrders.filter((order) => order.clinicId === clinicId)
  return {
    orderCount: orders.filter((order) => shopOrderStatus(backend, order) === 1).length,
    cartCount: state.cartLines.filter((line) => line.clinicId === clinicId).length,
  }
}

/** The shop's goods, by the tags of its own wall. */
const onSale = ({ goods }: State): Recommended[] =>
  goods
    .filter(({ onShelf }) => onShelf)
    .map(({ productId, name, tag, image, specs: [spec], kind = 0 }) => ({
      ...{ type: 1, tagId: kind, productId },
      product: {
        ...{ productName: name, tags: tag, image, memberPrice: toYuan(spec.price) },
        marketPrice: spec.marketPrice && toYuan(spec.marketPrice),
      },
    }))

type Recommended = RecommendedItem & { tagId: number }

/** Shop goods, the laboratory's products and articles by turns. */
function recommended(state: State): Recommended[] {
  const { articles } = state
  const kinds: Recommended[][] = [
    onSale(state).map((item) => ({ ...item, tagId: 3 })),
    labCatalogue(state).map((brandProduct) => ({ type: 2, tagId: 2, productId: brandProduct.id, brandProduct })),
    articles
      .filter(({ type }) => type !== 3)
      .map(({ id, type, name, tag, cover }) => ({
        ...{ type: type === 1 ? 5 : 4, tagId: 1, productId: id },
        article: { name, tag, cover },
      })),
  ]
  const longest = Math.max(...kinds.map(({ length }) => length))
  return Array.from({ length: longest }, (_, at) => kinds.flatMap((kind) => kind[at] ?? [])).flat()
}

const searchKinds: SearchKind[] = ['order', 'brandProduct', 'product', 'video', 'article']

function found(ask: Ask): SearchHit[] {
  const { backend, state } = ask
  const words = String(ask.body.keyWords ?? '').trim()
  const orders = findCases(ask).map((order): SearchHit => {
    const { createTime, ...row } = caseRow(backend, order)
    return {
      caseType: 'order',
      name: row.patientName,
      caseNo: order.orderId,
      createTime,
      order: row as SearchHit['order'],
    }
  })
  const others = recommended(state).map(({ type, productId, product, brandProduct, article }): SearchHit => {
    if (product)
      return {
        ...{ caseType: 'product', productId, name: product.productName, picturePath: product.image?.split(';')[0] },
        ...{ tags: product.tags?.split(','), price: product.memberPrice, discountPrice: product.memberPrice },
      }
    if (brandProduct) {
      const { productName, productLabels, productPics, ...rest } = brandProduct
      return {
        ...{ caseType: 'brandProduct', productId, name: productName, picturePath: productPics },
        ...{ tags: productLabels?.split(','), ...rest },
      }
    }
    const { name, tag, cover } = article!
    return {
      ...{ caseType: type === 5 ? 'video' : 'article', productId, name, picturePath: cover },
      tags: tag?.split(','),
    }
  })
  return [...orders, ...others.filter(({ name }) => name?.includes(words))]
}

/** How much waits behind a button: as many rows as its list shows. */
function waiting(ask: Ask): HomeContent['orderShow'] {
  const { backend, state, clinic } = ask
  const orders = state.orders.filter(({ clinicId }) => clinicId === clinic.clinicId)
  return {
    modelSendCount: unsentModels(ask).length,
    producing: inProduction(ask).length,
    orderProgramWaitConfirm: orders.filter((order) => waitingPlans(backend, order).length).length,
  }
}

const choiceOf = ({ state, account, clinic }: Ask): HomeChoice | undefined =>
  state.homeChoices.find(({ userId, clinicId }) => userId === account.userId && clinicId === clinic.clinicId)

export const home = defineArea({
  seed: ({ clock, newId }) => {
    const year = new Date(clock.now()).getFullYear()
    const popup = { picture: 'static/homePopup.png', url: '/components/mailimodel/mailimodel', dailyTimes: 1 }
    return {
      homeChoices: [],
      popups: [
        { ...popup, id: newId(), sort: 1, startTime: `${year}-01-01 00:00:00`, endTime: `${year + 1}-12-31 23:59:59` },
        {
          ...popup,
          id: newId(),
          sort: 9,
          startTime: `${year - 1}-01-01 00:00:00`,
          endTime: `${year - 1}-12-31 23:59:59`,
        },
        {
          ...popup,
          id: newId(),
          sort: 9,
          startTime: `${year + 2}-01-01 00:00:00`,
          endTime: `${year + 2}-12-31 23:59:59`,
        },
      ],
      hotWords: [
        { title: '邮寄模型', url: '/components/mailimodel/mailimodel' },
        { title: '示例病例', url: '/components/videoArticle/sampleCase' },
        { title: '产品分类', url: '/shoppingMall/productList' },
        { title: '拍照下单', url: '/create/dentureTeeth/create?createType=quick' },
      ],
    }
  },

  handlers: {
    'POST /tayuline-api/home/content/v1': (ask): HomeContent => ({
      bannerList: [
        { picture: 'static/homeBanner.png', url: '/components/mailimodel/mailimodel' },
        { picture: 'static/createBanner.png', url: '/create/dentureTeeth/create?createType=quick' },
      ],
      homeBtns: buttons.map((button) => ({ ...button, icon: `${ask.origin}/static/${button.icon}` })),
      orderShow: waiting(ask),
    }),

    'POST /tayuline-api/home/open/content': ({ state }) => ({
      bannerList: [{ picture: 'static/homeBanner.png', url: '' }],
      introduce: {},
      demoCount: state.demoCases.length,
    }),

    'POST /tayuline-api/home/open/mall': (ask): MallContent => ({
      mallBannerList: [{ picture: 'static/mallBanner.png', url: '/components/receiveCoupon/receiveCoupon' }],
      ...{ mallList: [], liveBannerList: [], loginBannerList: [] },
      homeBtns: shopButtons.map((button) => ({ ...button, icon: `${ask.origin}/static/${button.icon}` })),
      productOrderShowVO: shopCounts(ask),
    }),

    'POST /tenant-api/account/tayuProductNewConfirm': ({ account }) => {
      account.productNew = false
      return null
    },

    'POST /tayuline-api/home/open/recommend': ({ state, body }) => {
      const inShop = Number(body.position) === 2
      const rows = (inShop ? onSale(state) : recommended(state)).filter(
        ({ tagId }) => !body.recommendId || tagId === Number(body.recommendId),
      )
      return reply(inShop ? shopTags : tags, { products: page(rows, body) })
    },

    'POST /tayuline-api/home/search': (ask) => {
      const hits = found(ask)
      const kind = searchKinds[Number(ask.body.type) - 1]
      const { list, total, pages, pageNum } = page(
        hits.filter(({ caseType }) => !kind || caseType === kind),
        ask.body,
      )
      const count = (one: SearchKind) => hits.filter(({ caseType }) => caseType === one).length
      return reply(
        { products: list, totalCount: total, pages, pageNum },
        { typeCount: Object.fromEntries(searchKinds.map((one) => [one, count(one)])) },
      )
    },

    'POST /tayuline-api/home/hot-words': ({ state }) => state.hotWords,

    'GET /tayuline-api/home/popup/list': ({ state }) => state.popups,

    'POST /tayuline-api/home/popup/view/{id}': () => null,

    'POST /tenant-api/v1/employee/get': (ask) => {
      const { moduleNum = everyModule, orderNum = '' } = choiceOf(ask) ?? {}
      return { moduleNum, orderNum }
    },

    'POST /tenant-api/v1/employee/editSort': (ask) => {
      const { orderNum, type } = ask.body
      if (typeof orderNum !== 'string' || ![1, 2].includes(Number(type))) refuse('排序信息有误')
      const { userId } = ask.account
      const { clinicId } = ask.clinic
      let choice = choiceOf(ask)
      if (!choice) ask.state.homeChoices.push((choice = { userId, clinicId, moduleNum: everyModule, orderNum: '' }))
      choice[Number(type) === 1 ? 'moduleNum' : 'orderNum'] = orderNum
      return null
    },
  },
})
