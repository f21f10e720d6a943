import { PRODUCT } from '@/domain/products'
import type { Goods, Make, Spec } from '../core/goods'

type Sample = Pick<Goods, 'name' | 'tag' | 'kind'> & {
  picture: string
  /** Name, unit, price in cents, and what sets it apart. */
  specs: [string, string, number, Partial<Spec>?][]
  /** Types of the orders that it is offered with. */
  orderTypes?: number[]
  text?: string
  /** Sold together with it, by their places in this list. */
  matches?: number[]
}

/** The tags over the shop's wall. */
export const goodsKinds = ['口腔护理', '印模材料', '正畸辅件', '诊室耗材']
const [care, impression, braces, supplies] = [1, 2, 3, 4]

const print: Omit<Make, 'id'> = { name: '瓶身印门诊名', price: 200, perPiece: true, doorsill: 2 }
const wrap: Omit<Make, 'id'> = { name: '礼盒包装', price: 800 }
const makes = (...list: Omit<Make, 'id'>[]): Partial<Spec> => ({
  makes: list.map((make, at) => ({ id: at + 1, ...make })),
})

export const goodsSamples: Sample[] = [
  {
    ...{ name: '硅橡胶印模材料', tag: '精细,速凝', kind: impression, picture: 'impression' },
    orderTypes: Object.values(PRODUCT).filter((type) => type !== PRODUCT.aligner),
    specs: [
      ['轻体 50ml', '支', 6000],
      ['重体 300ml', '盒', 26_000],
    ],
    text: '加成型硅橡胶，口内凝固时间 3 分钟，凝固后尺寸稳定。',
    matches: [15],
  },
  {
    ...{
      name: '咬胶',
      tag: '辅助贴合',
      kind: braces,
      picture: 'chewies',
      orderTypes: [PRODUCT.aligner, PRODUCT.retainer],
    },
    specs: [['10条装', '袋', 1500]],
    text: '每次佩戴牙套后咬合 5 分钟，帮助牙套贴合。',
  },
  {
    ...{ name: '正畸护理漱口水', tag: '认证会员专享', kind: care, picture: 'mouthwash' },
    specs: [
      ['500ml 薄荷', '瓶', 3990, { marketPrice: 5800, maxOrderNum: 5, ...makes(print, wrap) }],
      ['250ml 薄荷', '瓶', 2490],
      ['500ml 无味', '瓶', 3990, { stock: 0 }],
    ],
    text: '含氟配方，不含酒精。',
    matches: [6, 5],
  },
  {
    ...{ name: '牙套收纳盒', tag: '', kind: braces, picture: 'case' },
    specs: [
      ['浅绿', '个', 1280, { stock: 500, maxOrderNum: undefined }],
      ['天蓝', '个', 1280],
    ],
    text: '带通风孔，可放入清洁片浸泡。',
    matches: [7],
  },
  {
    ...{ name: '丁腈检查手套 100只', tag: '', kind: supplies, picture: 'gloves' },
    specs: [
      ['S码', '盒', 4600, { marketPrice: 5200 }],
      ['M码', '盒', 4600, { marketPrice: 5200 }],
      ['L码', '盒', 4600, { marketPrice: 5200, stock: 3 }],
    ],
    text: '无粉，麻面指尖。',
  },
  { name: '含氟牙膏', tag: '', kind: care, picture: 'toothpaste', specs: [['120g', '支', 1890]] },
  { name: '正畸专用牙刷', tag: '软毛,V型', kind: care, picture: 'toothbrush', specs: [['软毛', '支', 1590]] },
  {
    name: '牙套清洁片',
    tag: '',
    kind: care,
    picture: 'tablets',
    specs: [['60片装', '盒', 4900, { marketPrice: 5900 }]],
  },
  { name: '正畸护理蜡', tag: '防磨', kind: braces, picture: 'wax', specs: [['5条装', '盒', 680]] },
  { name: '牙线棒 50支', tag: '', kind: care, picture: 'floss', specs: [['50支装', '盒', 990]] },
  {
    ...{ name: '牙缝刷', tag: '', kind: care, picture: 'interdental' },
    specs: [
      ['0.6mm 10支', '盒', 1990],
      ['0.8mm 10支', '盒', 1990],
    ],
  },
  {
    name: '便携冲牙器',
    tag: '',
    kind: care,
    picture: 'flosser',
    specs: [['白色', '台', 29_900, { marketPrice: 39_900 }]],
  },
  { name: '藻酸盐印模粉', tag: '无尘', kind: impression, picture: 'alginate', specs: [['450g', '袋', 3200]] },
  { name: '超硬石膏 3kg', tag: '', kind: impression, picture: 'plaster', specs: [['3kg', '桶', 8800]] },
  {
    ...{ name: '一次性印模托盘', tag: '', kind: impression, picture: 'trays' },
    specs: [
      ['上颌 中号 10只', '包', 2600],
      ['下颌 中号 10只', '包', 2600],
    ],
  },
  { name: '咬合记录硅橡胶', tag: '速凝', kind: impression, picture: 'bite', specs: [['50ml 2支', '盒', 15_800]] },
  { name: '医用外科口罩 50只', tag: '', kind: supplies, picture: 'masks', specs: [['50只', '盒', 1680]] },
  { name: '一次性口腔器械盒', tag: '', kind: supplies, picture: 'kit', specs: [['100套', '箱', 12_600]] },
  { name: '棉卷 500支', tag: '', kind: supplies, picture: 'cotton', specs: [['500支', '包', 2200]] },
  {
    ...{ name: '正畸橡皮圈', tag: '', kind: braces, picture: 'elastics' },
    specs: [
      ['3/16 中力 100只', '包', 850],
      ['1/4 中力 100只', '包', 850],
    ],
  },
  { name: '口腔摄影拉钩', tag: '可高温消毒', kind: supplies, picture: 'retractor', specs: [['成人 一对', '对', 3800]] },
  { name: '不起雾口镜', tag: '', kind: supplies, picture: 'mirror', specs: [['5号', '支', 2900]] },
  { name: '消毒湿巾', tag: '', kind: supplies, picture: 'wipes', specs: [['160片', '桶', 3600, { stock: 0 }]] },
  { name: '一次性漱口杯 100只', tag: '', kind: supplies, picture: 'cups', specs: [['100只', '袋', 1200]] },
]
