import { MAILED, UPLOADED, declaredScan, isDeclared, isPicked } from './kinds'
import type { ModelSet } from './modelSets'

type Choice = Pick<ModelSet, 'kinds' | 'scan'> & {
  /** What the tap leads to: the upload page, the platform's list, the search for a parcel to join, or the former choice. */
  next?: 'upload' | 'pick' | 'mail' | 'back'
}

interface Rules {
  /** Models may be mailed and sent as a scan at once. */
  severalWays: boolean
  /** The models have been mailed. */
  sent: boolean
}

function add({ kinds, scan }: ModelSet, kind: number, { severalWays }: Rules): Choice {
  const kept = severalWays ? kinds.filter((other) => other === MAILED || kind === MAILED) : []
  const chosen = [...kept, kind]
  if (kind === MAILED) return { kinds: chosen, scan: severalWays ? scan : null, next: 'mail' }
  if (isDeclared(kind)) return { kinds: chosen, scan: declaredScan(kind) }
  return { kinds: chosen, scan: null, next: isPicked(kind) ? 'pick' : 'upload' }
}

function remove({ kinds, scan }: ModelSet, kind: number, { sent }: Rules): Choice {
  if (kind === UPLOADED) return { kinds, scan, next: 'upload' }
  if (isDeclared(kind)) return { kinds: [kind], scan: declaredScan(kind) }
  if (kind === MAILED && sent) return { kinds, scan }
  const left = kinds.filter((other) => other !== kind)
  if (kind === MAILED) return left.length ? { kinds: left, scan } : { kinds: [UPLOADED], scan, next: 'back' }
  return { kinds: left.length ? left : [UPLOADED], scan: null }
}

/** A tap on a kind. An upload or a declared scan that is chosen stays chosen. */
export const tapKind = (set: ModelSet, kind: number, rules: Rules): Choice =>
  set.kinds.includes(kind) ? remove(set, kind, rules) : add(set, kind, rules)
