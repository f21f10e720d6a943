import { setStorage, showToast } from '@/host'
import { colorCardOptions } from './shades'

/** Keeps the guide that the shade picker opens with. */
export function setDefaultColorType(code?: string): boolean {
  const guide = colorCardOptions.find(({ value }) => value === code)
  if (!guide) return false
  setStorage('defaultColorType', guide)
  showToast(`"${guide.label}"比色板设置成功`)
  return true
}
