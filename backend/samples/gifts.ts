import type { Gift } from '../areas/points'

type Sample = Pick<Gift, 'name' | 'integration' | 'unit' | 'tag'> & Partial<Gift> & { picture?: string }

const samples: Sample[] = [
  { name: '牙套收纳盒 5只装', integration: 800, unit: '份', tag: '随身,轻便', price: 25, picture: 'case' },
  { name: '正畸专用牙刷 10支装', integration: 1600, unit: '份', tag: '软毛,V型', price: 49, picture: 'toothbrush' },
  { name: '咬胶 20条装', integration: 1200, unit: '袋', tag: '辅助贴合', price: 36, picture: 'chewies' },
  { name: '含氟牙膏', integration: 1500, unit: '支', tag: '护理', stock: 3, picture: 'toothpaste' },
  { name: '丁腈检查手套', integration: 4600, unit: '盒', tag: '无粉,100只', price: 138, picture: 'gloves' },
  { name: '牙套清洁片 60片装', integration: 2400, unit: '盒', tag: '护理', maxOrderNum: 2, picture: 'tablets' },
  { name: '口腔摄影拉钩套装', integration: 9800, unit: '套', tag: '可高温消毒', price: 298, picture: 'retractor' },
  { name: '手机话费 50元', integration: 5000, unit: '份', tag: '即时到账', type: 2, maxOrderNum: 1 },
  { name: '隐形正畸网课', integration: 12_000, unit: '份', tag: '12讲,可回看', type: 2 },
  { name: '冲牙器', integration: 16_800, unit: '台', tag: '便携', price: 499, stock: 0, picture: 'flosser' },
  { name: '口腔摄影反光板套装', integration: 21_000, unit: '套', tag: '不起雾', price: 620, picture: 'mirror' },
  { name: '光固化灯', integration: 58_000, unit: '台', tag: '无线', price: 1780, maxOrderNum: 1 },
]

/** What the laboratory gives for points. */
export const gifts = samples.map(({ picture, ...gift }) => ({
  ...gift,
  image: picture ? `static/goods/${picture}.png` : '',
}))
