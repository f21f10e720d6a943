import { onUnload } from '@/host'
import { RequestFailed } from '@/api/requst'

let giveUp = () => {}

/**
 * The latest sign-in counts. `latest(answer)` passes an answer on unless another sign-in has begun meanwhile,
 * in whatever page, or the user has gone back; then it rejects at once.
 */
export function useLatestSignIn() {
  onUnload(() => giveUp())
  return {
    latest<Result>(answer: Promise<Result>): Promise<Result> {
      giveUp()
      return new Promise((resolve, reject) => {
        giveUp = () => reject(new RequestFailed('another sign-in has begun'))
        answer.then(resolve, reject)
      })
    },
    giveUp: () => giveUp(),
  }
}
