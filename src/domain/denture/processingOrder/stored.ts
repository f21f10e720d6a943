import type { BrandProducts } from '@/domain/records/brand'
import type { CrownRow, DentureRequirement, ImplantRow, PostCoreRow, Shades } from '@/domain/records/requirement'
import { type Id, isEmpty } from '@/utils/values'
import { positionsOf } from '../positions'
import { colorSubmitFormat, labelledShades } from '../shadeText'
import { newCrown, newImplant, newPostCore } from './newRows'
import type { OrderedCrown, OrderedImplant, OrderedPostCore, OrderedProduct } from './rows'

export type Stored = Pick<DentureRequirement, 'dentures' | 'implants' | 'postCore'>

const countOf = (row: OrderedProduct) => positionsOf(row).length
const storedShades = (shades: Shades | null) => shades && colorSubmitFormat(shades)

const storedCrown = (row: OrderedCrown, { porcelainCost = 0 }: BrandProducts): CrownRow => ({
  id: row.id,
  position: row.position,
  count: countOf(row),
  texture: row.texture,
  textureType: row.textureType,
  price: row.price,
  implantAddPrice: row.implantAddPrice,
  porcelainCost,
  cutting: row.cutting,
  tryIn: false,
  color: storedShades(row.positionColor),
  specification: row.specification,
  hasPorcelain: row.hasPorcelain,
  porcelainTeeth: row.hasPorcelain ? row.porcelainTeeth.map(Number) : [],
  hasOpaque: row.hasOpaque,
  opaqueTeeth: row.hasOpaque ? row.opaqueTeeth.map(Number) : [],
  implantTeeth: positionsOf(row)
    .filter((tooth) => row.implantChild.some(({ position }) => position === tooth))
    .map(Number),
})

const storedImplant = (row: OrderedImplant, { grindCost = 0 }: BrandProducts): ImplantRow => ({
  id: row.id,
  position: row.position,
  count: countOf(row),
  activeTab: row.implantSystem ? '1' : null,
  implantSystem: row.implantSystem,
  implantType: row.implantType,
  price: row.price,
  grindCost,
  hasAnalog: row.hasAnalog,
  analog: row.analog,
  analogPrice: row.price,
  retention: row.retention,
  edge: row.edge,
  adapterInfo: row.adapterInfo,
})

const storedPostCore = (row: OrderedPostCore, { porcelainCost = 0 }: BrandProducts): PostCoreRow => ({
  id: row.id,
  position: row.position,
  count: countOf(row),
  texture: row.texture,
  textureType: row.textureType,
  price: row.price,
  porcelainCost,
  hasPorcelain: row.hasPorcelain,
  porcelainTeeth: row.porcelainTeeth,
  color: storedShades(row.positionColor),
  isHandle: row.isHandle,
  specification: '',
})

/** As the order keeps its products. Of two implants at a tooth, the first one carries its crown. */
export function writeRows(rows: OrderedProduct[], offer: BrandProducts): Stored {
  const crowns = rows.filter((row) => row.detailType === 1)
  const alone = rows.filter((row) => row.detailType === 2)
  return {
    dentures: crowns.map((row) => storedCrown(row, offer)),
    implants: [...crowns.flatMap(({ implantChild }) => implantChild), ...alone].map((row) => storedImplant(row, offer)),
    postCore: rows.filter((row) => row.detailType === 3).map((row) => storedPostCore(row, offer)),
  }
}

/** By its id; rows that were written elsewhere have only names. */
const findProduct = <Product extends { id?: Id }>(
  products: Product[] = [],
  { id }: { id?: Id },
  isNamed: (product: Product) => boolean,
) => products.find((product) => (isEmpty(id) ? isNamed(product) : String(product.id) === String(id)))

/*
 * A product has today's price and rules. One that is no longer offered keeps those that it was stored with.
 */

function readCrown(row: CrownRow, { standards }: BrandProducts): OrderedCrown {
  const { position, texture, textureType } = row
  const product = findProduct(
    standards,
    row,
    (one) => one.texture === texture && (one.products ?? '') === (textureType ?? ''),
  )
  const crown = newCrown(product ?? { ...row, series: '', products: textureType, cutting: Boolean(row.cutting) }, '')
  return {
    ...crown,
    position,
    texture,
    textureType,
    specification: row.specification || product?.specification || '',
    positionColor: labelledShades(row),
    porcelainTeeth: row.porcelainTeeth.map(String),
    opaqueTeeth: (row.opaqueTeeth ?? []).map(String),
  }
}

function readImplant(row: ImplantRow, { implant }: BrandProducts): OrderedImplant {
  const { position, implantType, implantSystem, analog, retention, edge, adapterInfo } = row
  const product = findProduct(implant, row, (one) => one.type === implantType && one.system === implantSystem)
  const { price, hasAnalog } = product ?? row
  return {
    ...newImplant(product ?? { id: row.id }),
    position,
    implantType,
    implantSystem,
    price: price ?? 0,
    hasAnalog: hasAnalog ?? true,
    analog,
    retention,
    edge,
    adapterInfo: adapterInfo ?? {},
  }
}

function readPostCore(row: PostCoreRow, { postCore }: BrandProducts): OrderedPostCore {
  const { position, texture, textureType, porcelainTeeth, isHandle } = row
  const product = findProduct(postCore, row, (one) => one.material === texture && one.product === textureType)
  return {
    ...newPostCore(product ?? { ...row, material: texture, product: textureType }),
    position,
    texture,
    textureType,
    porcelainTeeth,
    isHandle,
    positionColor: labelledShades(row),
  }
}

/** Each product apart: crowns with their implants, then implants by themselves, then post-cores. */
export function storedProducts({ dentures, implants, postCore }: Stored): Stored[] {
  const alone = [...implants]
  const crowns = dentures.map((row) => {
    const carrying = row.implantTeeth.flatMap((tooth) => {
      const index = alone.findIndex(({ position }) => position === String(tooth))
      return index < 0 ? [] : alone.splice(index, 1)
    })
    return { dentures: [row], implants: carrying, postCore: [] }
  })
  return [
    ...crowns,
    ...alone.map((row) => ({ dentures: [], implants: [row], postCore: [] })),
    ...postCore.map((row) => ({ dentures: [], implants: [], postCore: [row] })),
  ]
}

/** In the order of `storedProducts`. */
export const readRows = (stored: Stored, offer: BrandProducts): OrderedProduct[] =>
  storedProducts(stored).flatMap(({ dentures, implants, postCore }): OrderedProduct[] => {
    const systems = implants.map((row) => readImplant(row, offer))
    if (!dentures.length) return [...systems, ...postCore.map((row) => readPostCore(row, offer))]
    return dentures.map((row) => ({ ...readCrown(row, offer), implantChild: systems }))
  })
