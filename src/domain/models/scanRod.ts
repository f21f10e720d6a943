import { formatProduceRemark } from '@/domain/order/caseText'

/** Brands of the scan rod of an implant; "其他" asks for one. */
export const scanRodBrandOptions: readonly string[] = [
  '棠岳/沛可可',
  '西科码',
  '安特',
  '和泰来',
  '必励',
  '柯润玺',
  '贝斯美',
  '天琪',
  '智立能',
  '德诺雅',
  '斯柏美',
  '敦瑞特',
  '其他',
  '不确定',
]

export const OTHER_BRAND = '其他'

/** The maker of the scan rod; of a brand that is not offered it is typed. */
export interface ScanRod {
  brand: string
  custom: string
}

const LABEL = '扫描杆品牌'

/** The brand follows the dentist's own words in the production remark. */
export const scanRodRemark = ({ brand, custom }: ScanRod) => `●${LABEL}：${brand === OTHER_BRAND ? custom : brand}●`

export function readScanRod(remark: string | null | undefined): ScanRod | undefined {
  if (!remark?.includes(LABEL)) return undefined
  const brand = formatProduceRemark(remark, 1)
  return scanRodBrandOptions.includes(brand) ? { brand, custom: '' } : { brand: OTHER_BRAND, custom: brand }
}
