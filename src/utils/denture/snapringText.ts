import { SNAPRING_DESIGN_TYPE } from '../removeDentureConstants'

export function snapringTypeAbbr(code: number | string): string | undefined {
  return SNAPRING_DESIGN_TYPE[code]?.replace('卡环', '')
}
