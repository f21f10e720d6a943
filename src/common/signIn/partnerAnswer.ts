import { showToast } from '@/host'
import { type Answer } from '@/api/requst'
import { SUCCESS_CODE } from '@/utils/resultCodes'

/** The partner platform's refusals arrive like its successes, so they are told here. */
export function isAccepted({ resultID, code, message }: Answer<unknown>): boolean {
  const accepted = SUCCESS_CODE.includes(Number(resultID ?? code))
  if (!accepted) showToast(message ?? '')
  return accepted
}
