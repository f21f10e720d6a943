import { setStorage, showToast } from '@/host'
import type { LabelledValue } from '@/utils/tableTypes'
import { colorCardOptions } from './shades'

declare module '@/host/storage' {
  interface StorageKeys {
    defaultColorType: LabelledValue<string>
  }
}

/** Keeps the guide that the shade picker opens with. */
export function setDefaultColorType(code?: string): boolean {
  const guide = colorCardOptions.find(({ value }) => value === code)
  if (!guide) return false
  setStorage('defaultColorType', guide)
  showToast(`"${guide.label}"比色板设置成功`)
  return true
}
