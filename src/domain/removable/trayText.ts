import { isEmpty } from '@/utils/values'
import { HANDLE_DESIGN_MAP, MODULO_MAP, WAXRIM_MAP } from './customTray'

/** A custom tray as it is produced. */
export interface ProducedTray {
  /** The clinic has said how it wants the tray. */
  designRequire?: boolean | number
  matName?: string | null
  handleDesign?: number | null
  modulo?: number | null
  waxRim?: number | null
}

export function trayText({ designRequire, matName, handleDesign, modulo, waxRim }: ProducedTray = {}): string {
  if (!designRequire) return '无设计要求'
  const parts = [matName, HANDLE_DESIGN_MAP[handleDesign ?? ''], MODULO_MAP[modulo ?? ''], WAXRIM_MAP[waxRim ?? '']]
  return parts.filter((part) => !isEmpty(part)).join('/')
}
