import { useUserStore } from '@/store/user'

/** After a reload the account comes beside the order; what it may read of that would move the rest of the page. */
export const knownReader = (): Promise<void> =>
  useUserStore()
    .needAccount()
    .catch(() => undefined)
