import { emitEvent, removeStorage, storageKeys } from '@/host'

declare module '@/host/storage' {
  interface StorageKeys {
    token: string
    companyId: string
    clinicId: string
    currentUserId: string
    /** Arrangement of the home tab, kept for the next account. */
    individualization: unknown
  }
}

/** The one event at which everything in memory that belongs to an account is forgotten. */
export const SIGNED_OUT = 'signedOut'

const KEPT = ['individualization', 'pexToken', 'redirect', 'denturesProductShowType']

export function forgetAccount(): void {
  for (const key of storageKeys()) if (!KEPT.includes(key)) removeStorage(key)
  emitEvent(SIGNED_OUT)
}
