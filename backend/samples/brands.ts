import { type OrderType, PRODUCT } from '@/domain/products'
import type {
  AlignerBrand,
  ApplianceBrand,
  BracketBrand,
  Brand,
  ChildBrand,
  DentureBrand,
  RemovableBrand,
  RetainerBrand,
  SeriesIntroduction,
  SportsBrand,
  WhiteningBrand,
} from '@/domain/records/brand'

const introduction = (seq: number, trait: string, drawing?: string): SeriesIntroduction => ({
  seq,
  picture: drawing && `static/products/${drawing}.svg`,
  describe: trait,
  tableData: [{ parameName: '版本特点', descrip: trait }],
  content: `<p>${trait}。</p>`,
})

const aligner: AlignerBrand = {
  id: 2,
  brandName: '棠岳澈',
  brandImage: ['aligner', 'aligner-teen', 'aligner-cycle'].map((name) => `static/products/${name}.svg`).join(),
  productInfoRich: '<p>隐形矫治器按每位患者的牙列单独设计和制作。</p>',
  settings: { series: ['极光版', 'TEEN版', '全周期版'] },
  seriesInt: {
    极光版: introduction(1, '适合大多数恒牙列病例', 'aligner'),
    TEEN版: introduction(2, '适合替牙期和青少年', 'aligner-teen'),
    全周期版: introduction(3, '隐形矫治与早期干预产品组合使用', 'aligner-cycle'),
  },
  brandRights: {
    极光版: {
      age: { type: 0, minAge: 12, maxAge: 60, proTip: '{series}适用于{minAge}岁（含）至{maxAge}岁的患者。{product}' },
      mebrane: {
        isEnabled: true,
        isUpGrade: 2,
        tips: '升级三层复合膜片不另收费',
        image: 'static/products/film-three.svg',
        noUpImage: 'static/products/film-one.svg',
        productText: '矫治力柔和持久；佩戴更舒适',
        noUpProductText: '单层膜片；初始力值较大',
      },
    },
    TEEN版: {
      age: { type: 2, downAge: 18, proTip: '{series}适用于{downAge}岁以下的患者。{product}' },
    },
    全周期版: {
      combinateTreat: {
        combinateTreatList: [
          { orderType: PRODUCT.child, isEnabled: true, num: 2 },
          { orderType: PRODUCT.appliance, isEnabled: true, num: 1 },
        ],
      },
      jawPosition: {
        payment: 1500,
      },
    },
  },
}

const limits = {
  single: { singleLimit: [1, 2] },
  conjoined: { conjoinedLimit: [0], bothNum: 14, frontNum: 6, afterNum: 4 },
}

const dentures: DentureBrand[] = [
  {
    id: 3,
    brandName: '棠岳',
    brandImage: 'static/products/crown.svg',
    productInfoRich: '<p>固定义齿，按牙位逐颗设计。</p>',
    series: ['经典版', '标准'],
    seriesInt: {
      经典版: introduction(1, '通透自然，适合前牙', 'crown'),
      标准: introduction(2, '强度高，适合后牙'),
    },
    settings: [
      {
        id: 301,
        series: '经典版',
        texture: '高透',
        products: '氧化锆全瓷冠',
        price: 680,
        implantAddPrice: 120,
        sort: 1,
        enable: true,
        enableType: [1, 2],
        hasPorcelain: true,
        cutting: true,
        limits,
      },
      {
        id: 302,
        series: '经典版',
        texture: '超薄',
        products: '贴面',
        price: 720,
        sort: 2,
        enable: true,
        enableType: [1],
        limits,
      },
      {
        id: 303,
        series: '标准',
        texture: '高强',
        products: '氧化锆冠',
        price: 420,
        implantAddPrice: 100,
        sort: 3,
        enable: true,
        enableType: [1, 2, 3],
        limits,
      },
    ],
    implant: [
      {
        id: 311,
        type: '原厂',
        system: '示例种植系统',
        enable: true,
        hasAnalog: true,
        price: 260,
        series: [],
        adapterInfo: [{ adapterSeries: '标准', adapterModel: 'RC' }],
      },
    ],
    postCore: [
      { id: 321, product: '纤维桩核', material: '玻璃纤维', price: 180, enable: true, series: ['经典版', '标准'] },
    ],
    brandRights: { markUp: { markUpNum: 5, percentage: 10 } },
    grindCost: 50,
    porcelainCost: 80,
    subsDeposit: 100,
  },
  {
    id: 4,
    brandName: 'vazu',
    brandImage: 'static/products/bridge.svg',
    productInfoRich: '<p>合作品牌的固定义齿，由合作厂区制作。</p>',
    series: ['晶透'],
    seriesInt: { 晶透: introduction(1, '高强通透，自然美观', 'bridge') },
    settings: [
      {
        id: 401,
        series: '晶透',
        texture: '高透',
        products: '氧化锆全瓷冠',
        price: 880,
        sort: 1,
        enable: true,
        enableType: [1],
        limits,
      },
    ],
    implant: [],
    postCore: [],
  },
]

const sports: SportsBrand = {
  id: 5,
  brandName: '棠岳运动',
  brandImage: 'static/products/sports-guard.svg',
  seriesInt: { 专业系列: introduction(1, '双层缓冲，适合对抗性运动', 'sports-guard') },
  settings: {
    专业系列: [
      {
        series: '专业系列',
        enable: true,
        requirement: '单色',
        thickness: '3mm',
        price: 320,
        standard: '蓝色',
      },
      {
        series: '专业系列',
        enable: true,
        requirement: '单色',
        thickness: '5mm',
        price: 380,
        standard: '蓝色',
      },
    ],
  },
}

const whitening: WhiteningBrand = {
  id: 6,
  brandName: '棠岳美白',
  brandImage: 'static/products/whitening-tray.svg',
  seriesInt: { 居家系列: introduction(1, '贴合牙面，药剂分布均匀', 'whitening-tray') },
  settings: [
    {
      series: '居家系列',
      enable: true,
      requirement: '带储药槽',
      thickness: '1mm',
      price: 160,
      color: '透明',
    },
  ],
}

const retainer: RetainerBrand = {
  id: 7,
  brandName: '棠岳保持',
  brandImage: 'static/products/retainer.svg',
  seriesInt: { 透明保持器: introduction(1, '医用级材料，佩戴不显眼', 'retainer') },
  settings: [{ series: '透明保持器', price: 150 }],
}

const bracket: BracketBrand = {
  id: 8,
  brandName: '棠岳导板',
  brandImage: 'static/products/bracket-guide.svg',
  seriesInt: { 标准版: introduction(1, '定位准确，粘接一次完成', 'bracket-guide') },
  settings: {
    标准版: {
      formType: 1,
      orderAttr: [
        { attrType: 'a-1', attrName: '标品托槽+固定安装样式', image: 'samples/guideFixed.png', enable: true },
        { attrType: 'a-2', attrName: '标品托槽+活动安装样式', image: 'samples/guideRemovable.png', enable: true },
      ],
    },
  },
  standards: { fence: { fixed: { full: 600, half: 350 }, floated: { full: 700, half: 400 } } },
}

export const drawing = (name: string) => ({
  productImg: `samples/${name}.png`,
  productSmallImg: `samples/${name}.png`,
})

const appliance: ApplianceBrand = {
  id: 9,
  brandName: '棠岳矫治',
  brandImage: 'static/products/removable-appliance.svg',
  seriesInt: { 标准: introduction(1, '数字化设计，临床调整少', 'removable-appliance') },
  settings: {
    series: ['标准'],
    appliTypeList: [
      { label: '扩弓类', value: 1 },
      { label: '导板类', value: 2 },
      { label: '破除习惯类', value: 3 },
    ],
  },
  product: [
    {
      id: 901,
      name: '扩弓器',
      price: 480,
      ...drawing('expander'),
      dental: [0, 1],
      designMethod: 1,
      applicableAcce: ['弹簧'],
      appliType: [1],
      colorEnable: true,
      enable: true,
      series: ['标准'],
      productIntr: '用于扩大牙弓。',
      clinicalAppl: '牙弓狭窄',
      function: '逐步扩大牙弓宽度',
      usage: '按医嘱定期加力',
      note: '每日清洁',
      structureText: '基托、扩弓螺旋、固位卡环',
    },
    {
      ...{ id: 902, name: '斜面导板', price: 320, dental: [0], designMethod: 1, appliType: [2], colorEnable: true },
      ...{ ...drawing('bitePlate'), enable: true, series: ['标准'] },
      productIntr: '用于打开咬合。',
      clinicalAppl: '深覆合',
      function: '引导下颌向前',
      structureText: '基托、斜面',
    },
    {
      ...{ id: 903, name: '舌栅', price: 360, dental: [0], designMethod: 3, appliType: [3], colorEnable: false },
      ...{ ...drawing('tongueCrib'), enable: true, series: ['标准'] },
      productIntr: '用于破除吐舌习惯。',
      clinicalAppl: '前牙开合',
      function: '阻挡舌体',
      structureText: '带环、舌栅',
    },
  ],
  accessory: [
    {
      name: '弹簧',
      price: 30,
      dental: [0],
      type: [1],
      enable: true,
      series: ['标准'],
      productIntr: '用于推动个别牙齿',
    },
  ],
  trayColor: [{ id: 1, name: '天蓝色', enable: true, series: ['标准'] }],
}

const child: ChildBrand = {
  id: 10,
  brandName: '棠岳早矫',
  brandImage: 'static/products/child-trainer.svg',
  settings: {
    series: [
      { id: 1, name: '个性定制', enable: true },
      { id: 2, name: '定制硅胶', enable: true },
    ],
  },
  seriesInt: {
    1: introduction(1, '按患儿牙弓单独设计', 'child-trainer'),
    2: introduction(2, '医用硅胶，柔软易适应'),
  },
}

/** Its aligners for adolescents are offered among the series for children too. */
const childAligner: ChildBrand = {
  id: aligner.id,
  brandName: aligner.brandName,
  brandImage: 'static/products/aligner-teen.svg',
  settings: { series: [{ id: 3, name: 'TEEN版', enable: true }] },
  seriesInt: { 3: introduction(1, '适合替牙期和青少年', 'aligner-teen') },
}

const removable: RemovableBrand = {
  id: 11,
  brandName: '棠岳义齿',
  brandImage: 'static/products/removable-denture.svg',
  seriesInt: { 标准: introduction(1, '支架轻薄，摘戴方便', 'removable-denture') },
  settings: { series: ['标准'] },
  support: [
    {
      ...{ type: '支架', specification: '钴铬合金', model: '标准', price: 500, enable: true },
      applyLimit: { isMissMidline: true, missToothMaxNum: 14, noMissMidline: true, nomissToothMaxNum: 7 },
    },
    { type: '树脂基托', specification: '标准', model: '全口', price: 300, productType: 1, enable: true },
  ],
  artificialTooth: [{ brand: '示例树脂牙', type: '树脂牙', price: 20, series: ['标准'], enable: true }],
  otherAccessory: [{ id: 1, product: '加强网', price: 15, series: ['标准'], enable: true }],
  brandRights: {
    other: [
      { id: 3, project: '卡环设计', charge: '铸造卡环', price: 0 },
      { id: 4, project: '卡环设计', charge: '弯制卡环', price: 10 },
      { id: 5, project: '卡环设计', charge: '隐形卡环', price: 60 },
      { id: 6, project: '缺失牙牙色选泽', charge: '特殊牙色', price: 15 },
      { id: 7, project: '其他', charge: '托盘费用', price: 40 },
      { id: 8, project: '其他', charge: '数字模型', price: 30 },
    ],
  },
}

/** The brands that the laboratory offers, by order type. */
export const sampleBrands = (): Record<OrderType, Brand[]> =>
  structuredClone({
    [PRODUCT.aligner]: [aligner],
    [PRODUCT.denture]: dentures,
    [PRODUCT.sportsBraces]: [sports],
    [PRODUCT.whiteBraces]: [whitening],
    [PRODUCT.retainer]: [retainer],
    [PRODUCT.bracketGuide]: [bracket],
    [PRODUCT.appliance]: [appliance],
    [PRODUCT.child]: [child, childAligner],
    [PRODUCT.removable]: [removable],
  })
