import { buildAddress, isLocalFile, usePage } from '@/host'
import { type EditedRow, type RowEdit, takeEdit } from '@/domain/denture/productStep/takeEdit'
import type { Answer, RowQuestion } from '../../teethDetail/picker'
import type { ProductForm } from './useProductForm'

declare module '@/host/storage' {
  interface StorageKeys {
    /** The case of the row that is edited: a reload leaves the detail page without it. */
    editedCase: string
  }
}

/** Has a row edited on a page of its own. */
export function useRowDetail(form: ProductForm) {
  const page = usePage()

  async function open(row: EditedRow): Promise<void> {
    page.setStorage('editedCase', buildAddress(page.route, page.query))
    const { step, offer, isUnpaid, brandNote } = form
    const question: RowQuestion = { ...row, step, brands: offer.brands, brandNote }
    const query = { type: row.editDataKey, isUnpaid }
    const answer = await page.ask<Answer>('/create/dentureTeeth/teethDetail', query, question)
    if (!answer) return
    const { colorimetic, ...edited } = answer
    if (colorimetic) {
      // Others may have come meanwhile, or are still on their way.
      const others = form.step.colorimetric.filter((photo) => isLocalFile(photo) || !step.colorimetric.includes(photo))
      form.set({ colorimetric: [...colorimetic, ...others] })
    }
    const edit = { ...row, selPosition: '', ...edited } as RowEdit
    form.change((step, offer) => takeEdit(step, edit, offer))
  }

  return { open }
}
