import { showModal } from '@/host'

/** Asks before chosen things go. Without a question nothing goes. */
export const agreed = async (question: string | undefined): Promise<boolean> =>
  !question || showModal({ title: '提示', content: question })
