import { ref } from 'vue'
import type { ScanRecord } from '@/domain/models/kinds'

/** A sheet from which a scan is picked. Whoever has opened it awaits the scan; none when the sheet is left. */
export function useScanSheet() {
  const show = ref(false)
  /** Each opening draws the list anew. */
  const openings = ref(0)
  let answer: (scan?: ScanRecord) => void = () => {}

  function ask(): Promise<ScanRecord | undefined> {
    openings.value++
    show.value = true
    return new Promise((resolve) => (answer = resolve))
  }

  function close(scan?: ScanRecord): void {
    show.value = false
    answer(scan)
  }

  return { show, openings, ask, close }
}
