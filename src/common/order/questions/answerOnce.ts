import { saveFeedback } from '@/api/orderRemark'
import { RequestFailed } from '@/api/requst'
import { isUnanswered } from '@/common/wizard/isUnanswered'

const isDouble = (error: unknown) => error instanceof RequestFailed && error.message.includes('请勿重复提交')

/** Returns a question. The same answer sent again after a lost one may find that the earlier try has arrived. */
export function answerOnce() {
  let lost: string | undefined

  return async (answer: Parameters<typeof saveFeedback>[0]): Promise<void> => {
    const text = JSON.stringify(answer)
    try {
      await saveFeedback(answer)
    } catch (error) {
      if (lost === text && isDouble(error)) return
      if (isUnanswered(error)) lost = text
      throw error
    }
  }
}
