const SCAN_ROD = '●扫描杆品牌：'

interface Remark {
  /** The dentist's words. */
  produceRemark: string
  /** The maker of the scan rod. */
  scanRodBrand: string
}

export function readRemark(remark: string | null | undefined): Remark {
  const [produceRemark, scanRodBrand = ''] = (remark ?? '').split(SCAN_ROD)
  return { produceRemark, scanRodBrand: scanRodBrand.replace(/●$/, '') }
}

/** Readers part the two at "●", so a typed one is stored as "•". */
export const writeRemark = ({ produceRemark, scanRodBrand }: Remark): string =>
  produceRemark.replaceAll('●', '•') + (scanRodBrand && `${SCAN_ROD}${scanRodBrand}●`)

/** Only implants are scanned with a rod. */
export const remarkFor = (implants: unknown[], remark: Remark): string =>
  writeRemark(implants.length ? remark : { ...remark, scanRodBrand: '' })
