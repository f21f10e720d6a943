import { prodStep } from '@/api/child'
import { unlessRefused } from '@/api/requst'
import { getStages } from '@/api/stage'
import type { OpenCase } from '@/common/wizard/useOpenCase'
import { type ChildCorrectRestart, childCorrectRestartDefault } from '@/domain/child/childRecords'
import { toRecord } from '@/utils/records'
import { isEmpty } from '@/utils/values'

interface StoredRestart {
  record: ChildCorrectRestart
  isSaved: boolean
  /** Made in the stage before. */
  steps?: number
}

/** Without a stage before nobody knows how many steps there were. */
async function earlierSteps({ orderId, stageId }: OpenCase): Promise<number | undefined> {
  const stages = (await getStages({ orderId: orderId! })).data
  const before = stages[stages.findIndex(({ id }) => id === Number(stageId)) - 1]
  return before && (await unlessRefused(prodStep({ orderId, stageId: before.id })))?.data
}

/** The answers of a restart; the period that is worn begins as the last one made. */
export async function loadRestart(openCase: OpenCase): Promise<StoredRestart> {
  if (isEmpty(openCase.orderId)) return { record: { ...childCorrectRestartDefault }, isSaved: false }
  const [steps, answers] = await Promise.all([earlierSteps(openCase), openCase.readDiagnosis()])
  const stored = toRecord(answers.childCorrect)
  return {
    record: { ...childCorrectRestartDefault, ...stored, wearStep: Number(stored?.wearStep) || steps || 1 },
    isSaved: stored !== undefined,
    steps,
  }
}
