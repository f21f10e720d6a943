import type { HomeButton } from '@/domain/homeTab'
import type { RecommendedItem } from '@/domain/shop/recommended'
import { sharedAnswer } from '@/utils/sharedAnswer'
import type { Id } from '@/utils/values'
import { path, tayuline } from './areas'
import type { Page, PageQuery } from './lists'
import type { CaseRow } from './order'
import type { WarrantyCard } from './stage'

/** The picture's path, and what a tap opens. */
export interface Banner {
  picture: string
  url?: string
}

export interface HomeContent {
  bannerList?: Banner[]
  homeBtns?: HomeButton[]
  /** By `markersName`. */
  orderShow?: Record<string, number>
}

export const homegethome = () => tayuline.postRecord<HomeContent>('/home/content/v1')

/** The home tab of an account without a clinic. */
export const opencontent = () =>
  tayuline.postRecord<{ bannerList?: Banner[]; introduce?: Record<string, unknown>; demoCount?: number }>(
    '/home/open/content',
  )

export interface HomePopup extends Banner {
  id: Id
  startTime?: string
  endTime?: string
  dailyTimes?: number
  sort?: number
}

export const homePopupList = () => tayuline.getList<HomePopup>('/home/popup/list')
export const popupView = (id: Id) => tayuline.post(path`/home/popup/view/${id}`)

export interface MallContent {
  mallBannerList?: Banner[]
  mallList?: Banner[]
  liveBannerList?: Banner[]
  loginBannerList?: Banner[]
  homeBtns?: HomeButton[]
  /** By `markersName`. */
  productOrderShowVO?: Record<string, number>
}

export const queryMallBannerList = sharedAnswer(() => tayuline.postRecord<MallContent>('/home/open/mall'))

export interface RecommendQuery extends PageQuery {
  /** One of the tags, null for all. */
  recommendId: Id | null
  /** 1 home tab, 2 shop tab. */
  position: number
}

export const queryRecommendList = (query: RecommendQuery) =>
  tayuline.postList<{ id: Id; title: string }, { products?: Page<RecommendedItem> }>('/home/open/recommend', query)

export type SearchKind = 'order' | 'brandProduct' | 'product' | 'video' | 'article'

export interface SearchHit {
  caseType: SearchKind
  name?: string
  picturePath?: string
  tags?: string[]
  /** In yuan. */
  price?: number
  discountPrice?: number
  createTime?: string
  productId?: Id
  detailId?: Id
  brandId?: number
  brandSeries?: string
  orderType?: number
  caseNo?: string
  /** When the case was made may stand beside it alone. */
  order?: CaseRow
}

export interface SearchQuery extends PageQuery {
  keyWords: string
  /** 0 all, 1 to 5 one kind. */
  type: number
  pages?: number
}

export interface SearchPage {
  products?: SearchHit[]
  pageNum: number
  pages: number
  totalCount: number
}

export const querySearchList = (query: SearchQuery) =>
  tayuline.postRecord<SearchPage, { typeCount?: Partial<Record<SearchKind, number>> }>('/home/search', query)

export const hotWords = () => tayuline.postList<{ title: string; url: string }>('/home/hot-words')

/** Money is in yuan; the second brand has its own balance and points. */
export interface AccountSummary {
  balanceAmount?: number
  balanceAmountTayuvon?: number
  availableAmount?: number
  usedAmount?: number
  totalConsume?: number
  orderCount?: number
  memberCount?: number
  /** Points, which may come as texts. */
  integration?: number | string
  integrationTayuvon?: number | string
  couponNum?: number
}

export const queryMyAccount = () => tayuline.postRecord<AccountSummary>('/home/my')

export interface DemoCase {
  orderId: string
  programId?: Id
  programPathId?: string
  name?: string
  desc?: string
}

export const orderdemo = () => tayuline.getList<DemoCase>('/order/demo')

interface Tag {
  id: Id
  name: string
}

export const articleopentags = () => tayuline.getList<Tag>('/article/open/tags?suit=1')

export interface ArticleRow {
  id: Id
  /** 1 video, 2 article, 3 poster. */
  type: number
  name: string
  cover?: string
  height?: number
}

export const articleopenquery = (query: PageQuery & { type?: Id; tagId?: Id }) =>
  tayuline.postPage<ArticleRow>('/article/open/query', { ...query, suit: '1' })

export interface Article {
  name: string
  createTime?: string
  /** HTML. */
  content?: string
  cover?: string
  /** Joined by ",". */
  tag?: string
  video?: string
  videoVersion?: string
  height?: number
}

export const articleopendetail = ({ id }: { id: Id }) => tayuline.get<Article>(path`/article/open/detail/${id}`)

export const posterTags = () => tayuline.getList<Tag>('/article/open/posterTags')

/** Counts that a poster was saved. */
export const savePoster = (id: Id) => tayuline.get(path`/article/savePoster?id=${id}`)

/** Without a `securityCode` there is no card yet. */
export const dentureorderwarranty = (data: { orderId: Id }) =>
  tayuline.postRecord<WarrantyCard>(path`/denture-order/warranty/${data.orderId}`, data)

export const queryProductGroup = (query: PageQuery) => tayuline.post('/product-group/open/list', query)
export const queryProductList = (query: PageQuery) => tayuline.post('/product/app/open/find-list', query)
