import { defineStore } from 'pinia'

export const useShoppingMallStore = defineStore('shoppingMall', {
  state: () => ({
    /** The cart lines chosen for checkout. */
    checkedProducts: [] as Record<string, unknown>[],
  }),
  actions: {
    STATE_CHANGES(changes: { checkedProducts: Record<string, unknown>[] }) {
      Object.assign(this, changes)
    },
  },
})
