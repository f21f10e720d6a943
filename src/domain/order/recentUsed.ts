import { getStorage, setStorage } from '@/host'
import type { OrderType } from '@/domain/products'

declare module '@/host/storage' {
  interface StorageKeys {
    recentUsedList: RecentUsed[]
  }
}

export interface RecentUsed {
  orderType: OrderType
  orderTypeName: string
  brandId?: number | string
}

/** The newest case kind first, each kind and brand once. */
export function setRecentUsedList(entry: RecentUsed): void {
  const others = (getStorage('recentUsedList') ?? []).filter(
    (item) => item.orderType !== entry.orderType || item.brandId !== entry.brandId,
  )
  setStorage('recentUsedList', [entry, ...others])
}
