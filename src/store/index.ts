import { onEvent, removeTabBadge } from '@/host'
import { SIGNED_OUT } from '@/utils/session'
import { useAddressStore } from './address'
import { useDesignStore } from './design'
import { useRootStore } from './root'
import { SHOP_TAB, useUserStore } from './user'

/** Nothing that one account has loaded may be seen by the next. */
export function resetStoresAtSignOut(): void {
  onEvent(SIGNED_OUT, () => {
    for (const useStore of [useRootStore, useUserStore, useAddressStore, useDesignStore]) useStore().$reset()
    removeTabBadge(SHOP_TAB)
  })
}
