import { getStorage, setStorage } from '@/host'
import { toRecord } from '@/utils/records'

declare module '@/host/storage' {
  interface StorageKeys {
    selBrandSeries: QuickChoice | string
  }
}

/** The series with which the product introduction opens a case wizard. */
export interface QuickChoice {
  /** Id of the brand. */
  brand: number
  series: string
  quickCreateLQG?: boolean
}

export const setQuickChoice = (choice: QuickChoice) => setStorage('selBrandSeries', choice)

export function readQuickChoice(): QuickChoice | undefined {
  return toRecord(getStorage('selBrandSeries')) as unknown as QuickChoice | undefined
}
