import { cycleJawPositionList } from '@/domain/aligner/jawPosition'
import { isEmpty } from '@/utils/values'

/** The texts of the chosen options, each behind a blank. */
export function getChildText(
  chosen: unknown[] | null | undefined,
  options: readonly { type: unknown; text: string }[],
): string {
  return options
    .filter(({ type }) => chosen?.includes(type))
    .map(({ text }) => ` ${text}`)
    .join('')
}

export function cycleJawPositionListFormat(device: number): string | undefined {
  return cycleJawPositionList.find(({ type }) => type === device)?.label
}

/** The jaw in which positions lie; what is no number is passed over. */
export function teethJawText(positions: unknown[] | null | undefined): '上颌' | '下颌' | '' {
  const numbers = (positions ?? []).map((position) => parseInt(String(position))).filter((number) => number > 0)
  if (!numbers.length) return ''
  return Math.max(...numbers) < 30 ? '上颌' : '下颌'
}

export function tayuBuckleTextFormart(text: string | null | undefined): string[] {
  return isEmpty(text) ? [] : text.split('；')
}

const BRAND_LABEL = '扫描杆品牌：'

/** A production remark holds two parts, parted by "●". */
export function formatProduceRemark(remark = '', index: 0 | 1): string {
  return (remark.split('●')[index] ?? '').replace(BRAND_LABEL, '')
}
