import type { ChosenColor } from '@/domain/applianceCatalogue'
import type { Jaw } from '@/domain/models/flows'
import type { ApplianceCatalogue, ApplianceProduct } from '@/domain/records/brand'
import type { ApplianceLine } from '@/domain/records/diagnosis'
import { isEmpty } from '@/utils/values'

const BOTH = 2
const OF_OWN_CHOICE = 2

const noColor = { id: '', name: '', colorImg: '' }

/** What a brand offers in one series. */
export function ofSeries(brand: ApplianceCatalogue | undefined, name: string): ApplianceCatalogue {
  const offered = <One extends { enable?: boolean; series?: string[] }>(list: One[] = []) =>
    list.filter(({ enable, series }) => enable && series?.includes(name))
  return { ...brand, product: offered(brand?.product), accessory: offered(brand?.accessory) }
}

/** A product as a case orders it, one line for each piece. */
export function newLines(
  product: ApplianceProduct,
  count: number,
  colors: ChosenColor[],
  usual?: ChosenColor,
): ApplianceLine[] {
  const { id, name, price, productImg, productSmallImg, dental, designMethod, applicableAcce } = product
  const { colorEnable = false, productParams = {} } = product
  const color = colors.length === 1 ? colors[0] : usual
  return Array.from({ length: count }, () => ({
    id,
    name,
    price,
    productImg,
    productSmallImg,
    dental,
    designMethod,
    applicableAcce,
    colorEnable,
    productParams,
    dentalJaw: dental?.length === 1 ? dental[0] : null,
    rubberTrayColor: { ...((colorEnable && color) || noColor) },
    accessory: 0,
    accessoryList: [],
  }))
}

/** A saved line as the catalogue stands now: a colour that has gone must be chosen anew. */
export function renewed(
  line: ApplianceLine,
  brand: ApplianceCatalogue | undefined,
  colors: ChosenColor[],
): ApplianceLine {
  const product = brand?.product?.find(({ name }) => name === line.name)
  const isOffered = colors.some(({ id }) => String(id) === String(line.rubberTrayColor?.id))
  return {
    ...line,
    ...(product && { id: product.id, applicableAcce: product.applicableAcce, colorEnable: product.colorEnable }),
    rubberTrayColor: isOffered ? line.rubberTrayColor : noColor,
  }
}

/** What a line still lacks. */
export function gapOf({ colorEnable, rubberTrayColor, dentalJaw, accessory, accessoryList }: ApplianceLine): string {
  if (colorEnable && isEmpty(rubberTrayColor?.name)) return '未选择胶托颜色'
  if (isEmpty(dentalJaw)) return '未选择制作牙颌'
  if (isEmpty(accessory)) return '未选择配件需求'
  return accessory === OF_OWN_CHOICE && !accessoryList?.length ? '未添加配件' : ''
}

/** The jaws of which a model is needed. */
export function neededJaws(lines: ApplianceLine[]): Jaw[] {
  const needs = (jaw: number) =>
    !lines.length || lines.some(({ dentalJaw }) => isEmpty(dentalJaw) || dentalJaw === BOTH || dentalJaw === jaw)
  return [...(needs(0) ? ['upper' as const] : []), ...(needs(1) ? ['lower' as const] : [])]
}
