import type { CrownProduct } from '@/domain/records/brand'
import { isConjoinedProductShow, isSingleProductShow } from '../../limits'

/** Without limits a crown is made for any place and length. */
type Limited = Pick<CrownProduct, 'limits'>

const isLimited = ({ limits }: Limited) => Boolean(limits?.single || limits?.conjoined)

export function isMadeSingle(crown: Limited): boolean {
  const { hasSingle, singleLimit = [] } = crown.limits?.single ?? {}
  return !isLimited(crown) || (hasSingle ?? singleLimit.length > 0)
}

export function isMadeAsBridge(crown: Limited): boolean {
  const { hasConjoined, conjoinedLimit = [] } = crown.limits?.conjoined ?? {}
  return !isLimited(crown) || (hasConjoined ?? conjoinedLimit.length > 0)
}

export const fitsBridge = (crown: Limited, position: string): boolean =>
  !isLimited(crown) || (isMadeAsBridge(crown) && isConjoinedProductShow(crown.limits?.conjoined, position))

export function singleText(crown: Limited): string {
  const { singleLimit = [] } = crown.limits?.single ?? {}
  if (!isMadeSingle(crown)) return ''
  return ['前牙', '后牙'].filter((_, index) => singleLimit.includes(index + 1)).join('、')
}

export function bridgeText(crown: Limited): string {
  const { conjoinedLimit = [], bothNum, frontNum, afterNum } = crown.limits?.conjoined ?? {}
  if (!isMadeAsBridge(crown)) return ''
  if (conjoinedLimit.includes(0)) return `连冠上限${bothNum}颗`
  const areas = [`前牙连冠上限${frontNum}颗`, `后牙连冠上限${afterNum}颗`].filter((_, index) =>
    conjoinedLimit.includes(index + 1),
  )
  return (areas.length === 1 ? '仅' : '') + areas.join('、')
}

/** Why a crown cannot begin at a tooth. One that is made singly there may still be refused as a bridge. */
export function toothRefusal(crown: Limited, tooth: string): string | undefined {
  if (!isLimited(crown)) return undefined
  if (isMadeSingle(crown)) {
    return isSingleProductShow(crown.limits?.single, tooth) ? undefined : `当前产品仅支持${singleText(crown)}`
  }
  return fitsBridge(crown, tooth) ? undefined : `当前产品仅支持${bridgeText(crown)}`
}
