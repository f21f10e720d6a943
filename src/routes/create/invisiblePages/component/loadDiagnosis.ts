import type { OpenCase } from '@/common/wizard/useOpenCase'
import { toRecord } from '@/utils/records'

/** The saved answers of a stage: a diagnosis, the feedback of a restart, or how the treatment has ended. */
export const loadDiagnosis = async ({ readDiagnosis }: Pick<OpenCase, 'readDiagnosis'>) =>
  toRecord((await readDiagnosis()).diagnosisInfo)
