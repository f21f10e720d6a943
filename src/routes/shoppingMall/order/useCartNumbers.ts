import { updateMallCartNum } from '@/api/shopOrder'
import type { Id } from '@/utils/values'

/** Tells the laboratory how many there are of a line: one request at a time for each, and the last number wins. */
export function useCartNumbers(settled: () => unknown) {
  const wanted = new Map<Id, number>()

  async function set(id: Id, num: number): Promise<void> {
    const isRunning = wanted.has(id)
    wanted.set(id, num)
    if (isRunning) return
    try {
      let sent: number | undefined
      while (sent !== wanted.get(id)) {
        sent = wanted.get(id)!
        await updateMallCartNum({ id, num: sent })
      }
    } finally {
      wanted.delete(id)
      if (!wanted.size) void settled()
    }
  }

  return { set, isOpen: () => wanted.size > 0 }
}
