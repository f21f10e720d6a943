import { reactive, watch } from 'vue'
import { UPLOADED } from '@/common/models/kinds'
import type { ModelRecord } from '@/common/models/modelRecord'
import type { JawSteps, MadeSteps } from '@/domain/aligner/completion'
import { isEmpty } from '@/utils/values'

const JAWS = ['upSteps', 'downSteps'] as const
export type JawKey = (typeof JAWS)[number]

/** The steps from which a retainer can be made: those that were made last, as far as the plan goes. */
function bounds(made: MadeSteps, jaw: JawKey): [min: number, max: number] {
  const { minStep, maxStep } = jaw === 'upSteps' ? made.upperAlreadySteps : made.lowerAlreadySteps
  const total = parseInt(made.totalSteps[jaw])
  return [minStep, total < maxStep ? total : maxStep]
}

/** New models take the place of steps: one retainer for each. */
export function modelPieces({ modelChecked = [], modelLists }: ModelRecord): JawSteps {
  if (modelChecked.some((kind) => kind !== UPLOADED)) return { upSteps: 1, downSteps: 1 }
  const count = (name: string) => modelLists.filter(({ photoName }) => photoName === name).length
  return { upSteps: count('fileMaxilla'), downSteps: count('fileMandible') }
}

/** The step of each jaw from which a retainer is made. Who has typed none gets the last one. */
export function useRetainerSteps(made: () => MadeSteps | undefined) {
  const steps = reactive<JawSteps<number | ''>>({ upSteps: '', downSteps: '' })

  function nearest(jaw: JawKey): number | '' {
    const now = made()
    const step = steps[jaw]
    if (!now) return step
    const [min, max] = bounds(now, jaw)
    return isEmpty(step) ? max : Math.min(Math.max(step, min), max)
  }

  function fill(): void {
    for (const jaw of JAWS) if (isEmpty(steps[jaw])) steps[jaw] = nearest(jaw)
  }
  watch(made, fill)

  return {
    steps,
    /** Taken from a record as they are, possible or not. */
    take({ upSteps = '', downSteps = '' }: Partial<JawSteps<number | ''>> = {}): void {
      Object.assign(steps, { upSteps, downSteps })
      fill()
    },
    /** Steps from another way of making are none. */
    dropImpossible(): void {
      for (const jaw of JAWS) if (steps[jaw] !== nearest(jaw)) steps[jaw] = ''
      fill()
    },
    /** Whether a step was impossible; it becomes the nearest that is not. */
    correct(jaws: readonly JawKey[] = JAWS): boolean {
      const wrong = jaws.filter((jaw) => !isEmpty(steps[jaw]) && steps[jaw] !== nearest(jaw))
      for (const jaw of jaws) steps[jaw] = nearest(jaw)
      return wrong.length > 0
    },
  }
}
