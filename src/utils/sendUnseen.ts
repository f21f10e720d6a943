import { NetworkFailure, showToast } from '@/host'

/** Sends what the laboratory does not show again: where no answer comes, nobody can tell whether it has arrived. */
export async function sendUnseen(send: () => Promise<unknown>, done: string): Promise<void> {
  try {
    await send()
    showToast(done)
  } catch (error) {
    if (!(error instanceof Error && error.cause instanceof NetworkFailure)) throw error
    showToast('未收到回复，可能已提交')
  }
}
