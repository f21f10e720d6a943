import { currentToken } from './session'

/** Whoever asks the same while the answer is on its way gets that answer too, within one sign-in. */
export function sharedAnswer<Args extends unknown[], Answer>(ask: (...args: Args) => Promise<Answer>) {
  const onTheWay = new Map<string, Promise<Answer>>()
  return (...args: Args): Promise<Answer> => {
    const question = JSON.stringify([currentToken(), ...args])
    const answer = onTheWay.get(question) ?? ask(...args).finally(() => onTheWay.delete(question))
    onTheWay.set(question, answer)
    return answer
  }
}
