import { reactive, shallowRef } from 'vue'
import { type Placement, findInfo } from '@/api/production'
import { getPreStageId } from '@/api/stage'
import type { OpenCase } from '@/common/wizard/useOpenCase'
import { type MadeSteps, NO_STEPS } from '@/domain/aligner/completion'
import { useLatest } from '@/utils/latest'
import { isEmpty } from '@/utils/values'

const NO_JAW = -1

function madeSteps({ alreadyStep = 0, programSteps, upperAlreadySteps, lowerAlreadySteps }: Placement): MadeSteps {
  const { upTotalSteps: up = NO_JAW, downTotalSteps: down = NO_JAW } = programSteps ?? {}
  const total = (steps: number) => (steps === NO_JAW ? NO_STEPS : `${steps}步`)
  const made = (steps: number) => (steps === NO_JAW ? NO_STEPS : Math.min(alreadyStep, steps))
  return {
    totalSteps: { upSteps: total(up), downSteps: total(down) },
    alreadySteps: { upSteps: made(up), downSteps: made(down) },
    alreadyStep,
    upperAlreadySteps: { minStep: 0, maxStep: 0, ...upperAlreadySteps },
    lowerAlreadySteps: { minStep: 0, maxStep: 0, ...lowerAlreadySteps },
  }
}

/** The aligners that were made before the treatment ended. */
export function useMadeSteps(openCase: OpenCase) {
  const steps = shallowRef<MadeSteps>()
  const { loading, ask: load } = useLatest(
    async () => {
      const orderId = openCase.orderId!
      const { data: stageId } = await getPreStageId({ orderId })
      return findInfo({ orderId, stageId })
    },
    ({ data }) => (steps.value = madeSteps(data)),
  )
  if (!isEmpty(openCase.orderId)) void load()
  return reactive({ steps, loading, load })
}
