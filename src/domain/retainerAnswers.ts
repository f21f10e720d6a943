import type { Texts } from '@/utils/tableTypes'
import { thicknessList } from './retainer'

/** Edges as they were called in older orders. */
const EARLIER: Texts = {
  '均包裹牙龈-包裹牙龈2mm': '均包裹牙龈2mm',
  '均短于牙冠高度-龈上2mm': '均短于临床牙冠2mm',
  '唇侧包裹牙龈、舌侧不包裹': '唇侧包裹牙龈2mm、舌侧不包裹',
  '舌侧包裹牙龈、唇侧不包裹': '舌侧包裹牙龈2mm、唇侧不包裹',
}

/** Edge and thickness of a retainer, stored as "edge;thickness". Older orders tell the edge alone. */
export function readRetainer(produceRequirement?: string): { edge?: string; thickness?: string } {
  if (!produceRequirement) return {}
  const [edge, thickness] = produceRequirement.split(';')
  return { edge: EARLIER[edge] ?? edge, thickness: thickness || thicknessList[0] }
}
