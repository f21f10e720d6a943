import type { ChildBrand } from '@/domain/records/brand'
import { picture } from '@/utils/picture'

export interface SeriesCard {
  id: number | string
  name: string
  brandId: number
  /** Two brands may use the same id. */
  selId: string
  cover: string
  tips: string[]
}

/** Drawing and recommendation of a series, by its name; the first line that fits counts. */
const LOOKS: [names: RegExp, drawing: string, tips: string[]][] = [
  [/^TEEN版$/, 'aligner-teen', ['专为儿童设计的隐形矫治器', '采用多层复合高分子材料', '温和而有效地矫正牙齿排列问题']],
  [/诱导/, 'aligner-teen', ['专家把控方案', '专为6-18岁青少年设计', '颌位引导、牙齿移动、肌肉训练三效合一']],
  [
    /C3/i,
    'aligner-cycle',
    [
      '专为3-18岁儿童青少年设计；',
      '全周期阶段矫治方案设计，丰富的临床工具可供选择；',
      '破除不良口腔习惯，改善颌骨发育，咬合调整牙列排齐',
    ],
  ],
  [
    /^/,
    'child-trainer',
    ['医用级硅胶材质制作', '柔软舒适、个性化设计精准贴合', '为儿童提供温和而有效的肌功能协调性矫正'],
  ],
]

/** The series on offer for children, brand by brand. */
export function childSeriesCards(brands: ChildBrand[]): SeriesCard[] {
  return brands.flatMap(({ id: brandId, settings }) =>
    (settings?.series ?? [])
      .map((one) => (typeof one === 'string' ? { id: one, name: one, enable: true } : one))
      .filter(({ enable }) => enable)
      .map((series) => {
        const [, drawing, tips] = LOOKS.find(([names]) => names.test(series.name))!
        const cover = picture(`products/${drawing}.svg`)
        return { ...series, brandId, selId: `${series.id}_${brandId}`, cover, tips }
      }),
  )
}
