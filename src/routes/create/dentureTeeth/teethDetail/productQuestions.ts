import { showModal } from '@/host'
import { isFrontTooth, positionsOf } from '@/domain/denture/positions'
import type { ProductSetting } from '@/domain/records/brand'

/** A long bridge holds better in a harder material, if one is offered. */
export function hasHarder(row: { position: string }, product: ProductSetting, shown: ProductSetting[]): boolean {
  const teeth = positionsOf(row)
  return (
    `${product.texture}(${product.products})`.includes('魅影') &&
    teeth.length >= (teeth.every(isFrontTooth) ? 5 : 3) &&
    shown.some(({ texture }) => texture?.includes('瓷倍健'))
  )
}

export const choosesAnew = (): Promise<boolean> =>
  showModal({
    title: '温馨提示',
    content: '根据您选择的连冠修复牙位，建议优选硬度更高的产品【爱尔创.瓷倍健】',
    confirmText: '重新选择',
    cancelText: '不更换',
  })

const nameOf = (series?: string) => (series === '经典版' ? '棠岳琅' : series)

/** A case has one series: the other crowns take the new one or lose their product. */
export function changesSeries(before: string | undefined, now: string, forAll: boolean): Promise<boolean> {
  const consequence = forAll ? `是否将【${nameOf(now)}】同步至适用牙位。` : '继续选择将清空其他牙位产品'
  return showModal({
    title: '提示',
    content: `不能同时选择【${nameOf(before)}】与【${nameOf(now)}】，${consequence}`,
    confirmText: forAll ? '确认同步' : '确认选择',
    cancelText: '关闭',
  })
}
