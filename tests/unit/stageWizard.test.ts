import { expect, it, vi } from 'vitest'
import { diagnosticDetail } from '@/api/caseCreation'
import { getEndFirstStageId } from '@/api/stage'
import { stageWizard } from '@/common/order/stageWizard'

vi.mock('@/api/caseCreation')
vi.mock('@/api/stage')

const answer = (data: unknown) => ({ code: 200, data }) as never

const create = '/create/invisiblePages/create/create'
const restart = '/create/invisiblePages/stageRestart/restartCreate'
const end = '/create/invisiblePages/overTreat/overTreatCreate'
const feedback = { diagnosisInfo: '{"attach":1}' }
const diagnosis = { diagnosisInfo: '{"target":[1]}' }

it.each([
  ['初诊阶段', '', {}, create],
  ['阶段重启2', 8, {}, restart],
  ['结束治疗', 8, {}, end],
  ['结束治疗', 7, {}, `${restart}?endFirstStageId=7`],
  ['阶段重启2', '7', feedback, `${restart}?endFirstStageId=7`],
  ['阶段重启2', 7, diagnosis, create],
])('completes "%s", with %o after the end, in its wizard', async (name, endFirstStageId, saved, address) => {
  vi.mocked(getEndFirstStageId).mockResolvedValue(answer(endFirstStageId))
  vi.mocked(diagnosticDetail).mockResolvedValue(answer(saved))
  expect(await stageWizard('A1', { id: 7, name })).toBe(address)
})
