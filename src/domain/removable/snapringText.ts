import { SNAPRING_DESIGN_TYPE } from './restoration'

export function snapringTypeAbbr(code: number | string): string | undefined {
  return SNAPRING_DESIGN_TYPE[code]?.replace('卡环', '')
}
