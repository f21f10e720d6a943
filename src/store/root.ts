import { defineStore } from 'pinia'
import { getStorage, partnerStart, setStorage } from '@/host'
import { getShowOrderList } from '@/api/caseCreation'
import { type OrderType, isProduct } from '@/domain/products'
import { sameSession } from '@/utils/session'

declare module '@/host/storage' {
  interface StorageKeys {
    /** JSON text of a list of order types. */
    remindTypes: string | number[]
    /** As last loaded, shown until they are loaded again. */
    orderTypeText: Record<number | string, string>
  }
}

export const useRootStore = defineStore('root', {
  state: () => ({
    /** Order type to its display name. */
    orderTypeText: getStorage('orderTypeText') ?? {},
    /** The same as options to choose from. */
    orderTypeList: [] as { value: OrderType; label: string }[],
    /** This account may order from a photo of a paper form. */
    quickOrder: false,
    /** Order types that ask for the product agreement first. */
    remindTypes: [] as number[],
  }),
  getters: {
    /** The partner platform's app started this app. */
    isPexStart: () => partnerStart.value,
  },
  actions: {
    ORDER_TYPE_CHANGE(text: Record<number | string, string>) {
      this.orderTypeText = text
      setStorage('orderTypeText', text)
    },
    ORDER_TYPE_LIST_CHANGE(list: { value: OrderType; label: string }[]) {
      this.orderTypeList = list
    },
    PEX_START_CHANGE(started: boolean) {
      partnerStart.value = started
    },
    QUICK_ORDER_CHANGE(offered: boolean) {
      this.quickOrder = offered
    },
    REMIND_TYPES_CHANGE(types: number[]) {
      this.remindTypes = types
    },
    async getShowOrderList() {
      const current = sameSession()
      const { data, extra } = await getShowOrderList()
      if (!current()) return
      const remindTypes = extra?.remindTypes ?? []
      this.ORDER_TYPE_CHANGE(Object.fromEntries([[20, '商城'], ...data.map(({ code, name }) => [code, name])]))
      this.ORDER_TYPE_LIST_CHANGE(
        data.flatMap(({ code, name }) => (isProduct(code) ? { value: code, label: name } : [])),
      )
      this.QUICK_ORDER_CHANGE(extra?.quickOrder ?? false)
      this.REMIND_TYPES_CHANGE(remindTypes)
      setStorage('remindTypes', JSON.stringify(remindTypes))
    },
  },
})
