import { isEmpty } from '@/utils/values'
import { trayAnswers } from './customTray'

/** A custom tray as it is produced. */
export interface ProducedTray {
  /** The clinic has said how it wants the tray. */
  designRequire?: boolean | number
  matName?: string | null
  handleDesign?: number | null
  modulo?: number | null
  waxRim?: number | null
}

export function trayText({ designRequire, matName, ...answers }: ProducedTray = {}): string {
  if (!designRequire) return '无设计要求'
  return trayAnswers({ ...answers, material: matName })
    .filter((part) => !isEmpty(part))
    .join('/')
}
