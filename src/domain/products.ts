import type { OrderKindKey } from './order/orderKinds'

/** The laboratory's products by the number of their orders, in the order in which they are offered. */
export const PRODUCT = {
  aligner: 1,
  denture: 2,
  retainer: 5,
  sportsBraces: 3,
  whiteBraces: 4,
  bracketGuide: 6,
  appliance: 7,
  child: 8,
  removable: 9,
} as const

export type OrderType = (typeof PRODUCT)[keyof typeof PRODUCT]

/** What several areas need to know of a product. The local back-end reads it too, so pictures are file names. */
export interface Product {
  name: string
  slogan: string
  /** Heading under which the create tab offers it. */
  group: '正畸类' | '修复类' | '其他'
  drawing: string
  /** Its icon in ledgers and lists, and beside its design plans. */
  glyph: string
  /** Behind its drawing. */
  ground: string
  /** The sign that names the kind of an order. */
  label: { icon: string; color: string; ground: string }
  /** The page on which such a case is created. */
  wizard: string
  /** An order's own page; it takes `orderId` and `type`, the page of origin. */
  page: string
  /** How an ordinary order is paid. */
  payment: OrderKindKey
}

export const PRODUCTS: Readonly<Record<OrderType, Product>> = {
  [PRODUCT.aligner]: {
    name: '隐形正畸',
    slogan: '双膜共济\n稳定矫治',
    group: '正畸类',
    drawing: 'products/aligner.svg',
    glyph: 'icon-yinxingyatao',
    ground: '#F0FDFF',
    label: { icon: 'invisibleIcon.png', color: '#00C5DA', ground: '#D2F5F9' },
    wizard: '/create/invisiblePages/create/create',
    page: '/order/invisiblePages/detail/detail',
    payment: 'invisibleOrder',
  },
  [PRODUCT.denture]: {
    name: '固定义齿',
    slogan: '形态美观\n精准贴合',
    group: '修复类',
    drawing: 'products/crown.svg',
    glyph: 'icon-yichijiagong',
    ground: '#F9F6FF',
    label: { icon: 'dentureTeethIcon.png', color: '#7433FF', ground: '#E8DEFF' },
    wizard: '/create/dentureTeeth/create',
    page: '/order/detail/index',
    payment: 'dentureTeeth',
  },
  [PRODUCT.retainer]: {
    name: '保持器',
    slogan: '医用级TPU\n私人定制',
    group: '其他',
    drawing: 'products/retainer.svg',
    glyph: 'icon-baochiqi',
    ground: '#F5FCED',
    label: { icon: 'retainerIcon.png', color: '#08D40F', ground: '#E2FDE3' },
    wizard: '/createB/retainer/create',
    page: '/order/detail/index',
    payment: 'retainer',
  },
  [PRODUCT.sportsBraces]: {
    name: '运动牙套',
    slogan: '个性化定制\n360度保护',
    group: '其他',
    drawing: 'products/sports-guard.svg',
    glyph: 'icon-yundongyatao',
    ground: '#FFFAF6',
    label: { icon: 'sportsBracesIcon.png', color: '#FE7919', ground: '#FFE7D7' },
    wizard: '/createB/sportsBraces/create',
    page: '/order/detail/index',
    payment: 'sportsBraces',
  },
  [PRODUCT.whiteBraces]: {
    name: '美白牙套',
    slogan: '自然美观\n抗脱色染色',
    group: '其他',
    drawing: 'products/whitening-tray.svg',
    glyph: 'icon-meibaiyatao',
    ground: '#FDF6FF',
    label: { icon: 'whiteBracesIcon.png', color: '#F026CB', ground: '#F8D7FE' },
    wizard: '/createB/whiteBraces/create',
    page: '/order/detail/index',
    payment: 'whiteBraces',
  },
  [PRODUCT.bracketGuide]: {
    name: '托槽导板',
    slogan: '精准定位\n舒适矫正',
    group: '正畸类',
    drawing: 'products/bracket-guide.svg',
    glyph: 'icon-gudingzhengji',
    ground: '#F5FCED',
    label: { icon: 'bracketGuideIcon.png', color: '#59A80A', ground: '#E5FAC7' },
    wizard: '/create/bracketGuide/create',
    page: '/order/detail/index',
    payment: 'bracketGuide',
  },
  [PRODUCT.appliance]: {
    name: '活动矫治器',
    slogan: '3D设计方案\n一步到位',
    group: '正畸类',
    drawing: 'products/removable-appliance.svg',
    glyph: 'icon-huodongjiaozhiqi',
    ground: '#F0F5FF',
    label: { icon: 'removeApplianceIcon.png', color: '#2367FA', ground: '#D6E3FF' },
    wizard: '/create/removeAppliance/create',
    page: '/order/detail/index',
    payment: 'removeAppliance',
  },
  [PRODUCT.child]: {
    name: '儿童早矫',
    slogan: '数字化服务\n最佳美学',
    group: '正畸类',
    drawing: 'products/child-trainer.svg',
    glyph: 'icon-ertongjiaozhi',
    ground: '#FFF6F0',
    label: { icon: 'childCorrectIcon.png', color: '#FEA124', ground: '#FFEED6' },
    wizard: '/create/childCorrect/create',
    page: '/order/detail/index',
    payment: 'childCorrect',
  },
  [PRODUCT.removable]: {
    name: '活动义齿',
    slogan: '数字化服务\n最佳美学',
    group: '修复类',
    drawing: 'products/removable-denture.svg',
    glyph: 'icon-huodongyichi',
    ground: '#F6F8FF',
    label: { icon: 'removeDentureIcon.png', color: '#1AA7FF', ground: '#D0F3FF' },
    wizard: '/createB/removeDenture/create',
    page: '/order/detail/index',
    payment: 'removeDenture',
  },
}

/** For a number that comes from outside: an address, a web page, the back-end. */
export const productOf = (orderType: unknown): Product | undefined =>
  Object.hasOwn(PRODUCTS, String(orderType)) ? PRODUCTS[orderType as OrderType] : undefined

/** What this version can offer; the laboratory may have more. */
export const isProduct = (orderType: number): orderType is OrderType => productOf(orderType) !== undefined
