import type { ImageRecord } from '@/domain/records/image'
import { toRecord } from '@/utils/records'
import { readRequirement } from '../requirement'
import type { OrderProperty } from './step'

/** Which kind was chosen. A post-core is stored as "种植" whatever was `chosen`, which only the open case knows. */
export function readOrderProperty(record: ImageRecord, chosen?: OrderProperty): OrderProperty {
  const { implants, postCore } = readRequirement(record.produceRequirement)
  const stored = toRecord(record.dentureInfo)?.orderProperty
  if (stored === '仅贴面') return stored
  if (implants.length) return '种植'
  if (postCore.length) return chosen ?? '常规'
  return stored === '种植' ? stored : '常规'
}
