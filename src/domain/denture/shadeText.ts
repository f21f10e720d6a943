import { isEmpty } from '@/utils/values'
import { colorCardOptions, threeArrText, twoArrText } from './shades'

/** Shades are written "guide-shade"; a shade of two or three layers joins them with "/". */
type ShadeMap = Record<string, string>

interface ShadedProduct {
  /** Positions joined by "-". */
  position?: string | number
  /** One shade for all positions, or position to shade. */
  color?: string | ShadeMap | null
  /** Position to shade, its layers with their names. */
  positionColor?: ShadeMap | null
  porcelainTeeth?: unknown[] | null
  opaqueTeeth?: unknown[] | null
}

/** Rewrites the layers of a layered shade; a plain one stays as it is. */
function mapLayers(color: string, write: (layer: string, index: number, count: number) => string): string {
  if (!color.includes('/')) return color
  const [guide, shade] = color.split('-')
  return `${guide}-${shade
    .split('/')
    .map((layer, index, { length }) => write(layer, index, length))
    .join('/')}`
}

/** Gives each layer its name: "V29-颈:2M1/切:3M2". */
export function colorReset(color: string | null | undefined): string {
  if (isEmpty(color)) return ''
  return mapLayers(color, (layer, index, count) => `${(count === 2 ? twoArrText : threeArrText)[index]}:${layer}`)
}

/** Takes the names of the layers off again. */
export function colorSubmitFormat(colors: ShadeMap): ShadeMap {
  return Object.fromEntries(
    Object.entries(colors).map(([position, color]) => [
      position,
      mapLayers(color, (layer) => layer.slice(layer.lastIndexOf(':') + 1)),
    ]),
  )
}

function shadesByPosition({ position, color }: ShadedProduct): ShadeMap {
  const pairs: [string, string][] =
    color && typeof color === 'object'
      ? Object.entries(color)
      : String(position ?? '')
          .split('-')
          .map((one) => [one, color ?? ''])
  return Object.fromEntries(pairs.map(([one, shade]) => [one, colorReset(shade)]))
}

/** The shade of each position as the pages show it. */
export const labelledShades = (product: ShadedProduct): ShadeMap | null =>
  isEmpty(product.color) ? null : shadesByPosition(product)

/** Prepares stored products for the pages, in place: each position gets its shade. */
export function oldColor<Product extends ShadedProduct>(products?: Product[] | null): Product[] {
  for (const product of products ?? []) {
    if (!isEmpty(product.color)) product.positionColor = shadesByPosition(product)
    if (product.porcelainTeeth) product.porcelainTeeth = product.porcelainTeeth.map(String)
    if (product.opaqueTeeth) product.opaqueTeeth = product.opaqueTeeth.map(String)
  }
  return products ?? []
}

const firstShade = (colors?: ShadeMap | null) => Object.values(colors ?? {})[0] ?? ''

/** Name of the shade guide. */
export function getColorType(colors?: ShadeMap | null): string {
  return colorCardOptions.find(({ value }) => value === firstShade(colors).slice(0, 3))?.label ?? ''
}

export function getColorText(color: string | null | undefined): string {
  return isEmpty(color) ? '' : color.slice(4)
}
