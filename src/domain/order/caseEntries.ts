import { picture } from '@/utils/picture'
import { PARTNER_BRAND } from './partnerBrand'

/** One way into a case wizard, as the home tab and the create tab offer it. */
export interface CaseEntry {
  titele: string
  img: string
  /** The order type that the entry creates. */
  minType: number
  desc: string
}

export const TEETH_LIST: readonly CaseEntry[] = [
  { titele: '隐形正畸', img: picture('products/aligner.svg'), minType: 1, desc: '双膜共济\n稳定矫治' },
  { titele: '固定义齿', img: picture('products/crown.svg'), minType: 2, desc: '形态美观\n精准贴合' },
  { titele: '保持器', img: picture('products/retainer.svg'), minType: 5, desc: '医用级TPU\n私人定制' },
  { titele: '运动牙套', img: picture('products/sports-guard.svg'), minType: 3, desc: '个性化定制\n360度保护' },
  { titele: '美白牙套', img: picture('products/whitening-tray.svg'), minType: 4, desc: '自然美观\n抗脱色染色' },
  { titele: '托槽导板', img: picture('products/bracket-guide.svg'), minType: 6, desc: '精准定位\n舒适矫正' },
  { titele: '活动矫治器', img: picture('products/removable-appliance.svg'), minType: 7, desc: '3D设计方案\n一步到位' },
  { titele: '儿童早矫', img: picture('products/child-trainer.svg'), minType: 8, desc: '数字化服务\n最佳美学' },
  { titele: '活动义齿', img: picture('products/removable-denture.svg'), minType: 9, desc: '数字化服务\n最佳美学' },
]

/** The partner brand's fixed denture; a list that offers it puts it in itself. */
export const denture2: CaseEntry = {
  titele: PARTNER_BRAND,
  img: picture('products/bridge.svg'),
  minType: 2.5,
  desc: '高强通透\n自然美观',
}
