import { reactive, watch } from 'vue'
import { showToast, stopTap } from '@/host'
import type { JawSteps, MadeSteps } from '@/domain/aligner/completion'
import { UPLOADED } from '@/domain/models/kinds'
import type { ModelRecord } from '@/domain/models/modelRecord'
import { isEmpty } from '@/utils/values'

const JAWS = ['upSteps', 'downSteps'] as const
export type JawKey = (typeof JAWS)[number]

/** New models take the place of steps: a retainer for each. */
export function modelPieces({ modelChecked = [], modelLists }: ModelRecord): JawSteps {
  if (modelChecked.some((kind) => kind !== UPLOADED)) return { upSteps: 1, downSteps: 1 }
  const count = (name: string) => modelLists.filter(({ photoName }) => photoName === name).length
  return { upSteps: count('fileMaxilla'), downSteps: count('fileMandible') }
}

/** The step nearest to the wanted one among those made last, as far as the plan goes; the last of them for none. */
export function possibleStep(made: Partial<MadeSteps>, jaw: JawKey, wanted: number | ''): number {
  const { minStep = 0, maxStep = 0 } = (jaw === 'upSteps' ? made.upperAlreadySteps : made.lowerAlreadySteps) ?? {}
  const total = parseInt(made.totalSteps?.[jaw] ?? '')
  const last = total < maxStep ? total : maxStep
  return isEmpty(wanted) ? last : Math.min(Math.max(wanted, minStep), last)
}

export const ONLY_LAST = '仅支持输入最后一次生产区间'

/** The step of each jaw from which a retainer is made. */
export function useRetainerSteps(made: () => Partial<MadeSteps> | undefined) {
  const steps = reactive<JawSteps<number | ''>>({ upSteps: '', downSteps: '' })

  function possible(jaw: JawKey): number | '' {
    const known = made()
    return known ? possibleStep(known, jaw, steps[jaw]) : steps[jaw]
  }

  function fill(): void {
    for (const jaw of JAWS) if (isEmpty(steps[jaw])) steps[jaw] = possible(jaw)
  }
  watch(made, fill)

  function correct(jaw: JawKey): boolean {
    const typed = steps[jaw]
    steps[jaw] = possible(jaw)
    return !isEmpty(typed) && typed !== steps[jaw]
  }

  return {
    steps,
    /** Those of a record stay as they are, possible or not. */
    take({ upSteps = '', downSteps = '' }: Partial<JawSteps<number | ''>> = {}): void {
      Object.assign(steps, { upSteps, downSteps })
      fill()
    },
    /** For another way of making, impossible steps count as none. */
    dropImpossible(): void {
      for (const jaw of JAWS) if (steps[jaw] !== possible(jaw)) steps[jaw] = ''
      fill()
    },
    type(jaw: JawKey, digits: string): void {
      steps[jaw] = digits === '' ? '' : Number(digits)
    },
    leave(jaw: JawKey): void {
      if (!correct(jaw)) return
      showToast(ONLY_LAST)
      stopTap()
    },
    /** Corrects those of a record, and returns whether it had to. */
    settle: (): boolean => JAWS.filter(correct).length > 0,
  }
}

export type RetainerSteps = ReturnType<typeof useRetainerSteps>
