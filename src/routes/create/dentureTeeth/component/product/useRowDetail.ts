import { buildAddress, onShow, usePage } from '@/host'
import { baseOf } from '@/domain/denture/productStep/fits'
import { isBridge, positionsOf } from '@/domain/denture/positions'
import { type RowEdit, takeEdit } from '@/domain/denture/productStep/takeEdit'
import { useDesignStore } from '@/store/design'
import type { ProductForm } from './useProductForm'

declare module '@/host/storage' {
  interface StorageKeys {
    /** The case of the row that is edited: a reload leaves the detail page without it. */
    editedCase: string
  }
}

type Asked = Pick<RowEdit, 'editDataKey' | 'teethDetail' | 'changeType'>

/** Has a row edited on a page of its own. The store `design` tells how the two talk. */
export function useRowDetail(form: ProductForm) {
  const page = usePage()
  const design = useDesignStore()

  function open({ editDataKey, teethDetail, changeType }: Asked): void {
    const { crowns, implants, postCores, step } = form
    const { position } = teethDetail
    if (changeType === 'texture') {
      const bridged = crowns.filter(isBridge).flatMap(positionsOf)
      page.setStorage('orderProperty', baseOf(step, teethDetail))
      page.setStorage('orderPropertyWeb', step.orderPropertyWeb)
      page.setStorage('isConjoined', bridged.includes(position))
    }
    const other = crowns.find((row) => row.position !== position && row._brandName && row.series)
    design.STATE_CHANGES({
      ...{ editDataKey, teethDetail, changeType, isReload: false },
      brands: form.offer.brands,
      // Others may still be on their way.
      colorimetric: [...step.colorimetric],
      explantData: implants,
      isPlant: step.orderPropertyWeb === '种植' || postCores.length > 0,
      caseSeries: other && { brandName: other._brandName, series: other.series },
    })
    page.setStorage('editedCase', buildAddress(page.route, page.query))
    void page.navigateTo('/create/dentureTeeth/teethDetail', { type: editDataKey, isUnpaid: form.isUnpaid })
  }

  onShow(() => {
    if (!design.isReload) return
    const { editDataKey, teethDetail, changeType, teethConfirmType, selPosition } = design
    if (changeType === 'color') {
      const arrived = form.step.colorimetric.filter((photo) => !design.colorimetric?.includes(photo))
      form.set({ colorimetric: [...design.colorimetic, ...arrived] })
    }
    const edit = { editDataKey, teethDetail, changeType, teethConfirmType, selPosition } as RowEdit
    form.change((step, offer) => takeEdit(step, edit, offer))
    design.STATE_CHANGES({
      ...{ teethDetail: undefined, isReload: false, changeType: '', teethConfirmType: '' },
      ...{ colorimetric: undefined, colorimetic: [] },
    })
  })

  return { open }
}
