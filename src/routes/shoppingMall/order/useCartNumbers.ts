import { updateMallCartNum } from '@/api/shoppingMall'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/values'

/** Tells the laboratory how many there are of each line: one request at a time, and the last number wins. */
export function useCartNumbers(settled: () => unknown) {
  const wanted = new Map<Id, number>()

  async function send(id: Id): Promise<void> {
    let sent: number | undefined
    while (sent !== wanted.get(id)) {
      sent = wanted.get(id)!
      await updateMallCartNum({ id, num: sent })
    }
  }

  const { busy, submit: sendAll } = useSubmit(async () => {
    const failures: unknown[] = []
    for (const id of wanted.keys()) {
      // One failure may be chance; the user hears of the second.
      await send(id)
        .catch(() => send(id))
        .catch((error) => failures.push(error))
      wanted.delete(id)
    }
    void settled()
    if (failures.length) throw failures[0]
  })

  function set(id: Id, num: number): void {
    wanted.set(id, num)
    void sendAll()
  }

  return { set, isOpen: () => busy.value }
}
