import type { Cents } from '@/domain/pay/bill'
import type { ApplianceLine } from '@/domain/records/diagnosis'
import { toCents } from '@/utils/money'
import type { LabelledValue, Texts } from '@/utils/tableTypes'

/** Jaw of an appliance (`dentalJaw`). */
export const DENTAL_JAW: readonly LabelledValue[] = [
  { label: '上颌', value: 0 },
  { label: '下颌', value: 1 },
  { label: '全颌', value: 2 },
]
export const DENTAL_JAW_TEXT: Texts = { 0: '上颌', 1: '下颌', 2: '全颌' }

export const DESIGN_METHOD: Texts = { 1: '活动固位', 2: '固定式', 3: '成品带环', 4: '3D打印带环' }

export const ACCESSORY: readonly LabelledValue[] = [
  { label: '不添加', value: 0 },
  { label: '允许技师按需要添加', value: 1 },
  { label: '自选', value: 2 },
]

export const TRAC_ANGLE_LIST_TEXT: Texts = { 0: '高位牵引', 1: '水平牵引', 2: '低位牵引' }

/** The choice of `denturelist`, which an appliance stores as a number. */
export const programReviewlist: readonly { name: string; value: number }[] = [
  { name: '直接生产', value: 1 },
  { name: '确认3D方案后再生产', value: 0 },
]

const PRINTED_BAND = 4

/** Some products are never shown before they are made. */
export const canBeShownFirst = (lines: Pick<ApplianceLine, 'name' | 'designMethod'>[]): boolean =>
  lines.length > 0 &&
  !lines.some(({ name, designMethod }) => name === 'Hawley保持器' || [designMethod ?? []].flat().includes(PRINTED_BAND))

export const designMethodText = ({ designMethod }: Pick<ApplianceLine, 'designMethod'>): string =>
  [designMethod ?? []]
    .flat()
    .map((method) => DESIGN_METHOD[method])
    .join('、')

export const accessoriesTotal = ({ accessoryList }: Pick<ApplianceLine, 'accessoryList'>): Cents =>
  (accessoryList ?? []).reduce((sum, { price, num }) => sum + toCents(price) * num, 0)

/** An appliance with its accessories. */
export const applianceTotal = (line: Pick<ApplianceLine, 'price' | 'accessoryList'>): Cents =>
  toCents(line.price) + accessoriesTotal(line)
