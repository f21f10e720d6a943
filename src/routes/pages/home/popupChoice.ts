import { getStorage, setStorage } from '@/host'
import type { HomePopup } from '@/api/home'
import { DATE } from '@/utils/time/formats'
import { labTime } from '@/utils/time/labTime'

declare module '@/host/storage' {
  interface StorageKeys {
    /** How often each pop-up was shown on its last day, by id. */
    homePopupRecord: Record<string, { date: string; count: number }>
  }
}

const today = () => labTime().format(DATE)

function shownToday({ id }: HomePopup): number {
  const shown = getStorage('homePopupRecord')?.[id]
  return shown?.date === today() ? shown.count : 0
}

/** The most important one that may be shown now. */
export function choosePopup(popups: HomePopup[]): HomePopup | undefined {
  const now = labTime()
  return popups
    .filter(
      ({ startTime, endTime }) =>
        !(startTime && now.isBefore(labTime(startTime))) && !(endTime && now.isAfter(labTime(endTime))),
    )
    .filter((popup) => !shownToday(popup) || shownToday(popup) < (popup.dailyTimes ?? 0))
    .sort((one, other) => (other.sort ?? 0) - (one.sort ?? 0))[0]
}

export function countShown(popup: HomePopup): void {
  const entry = { date: today(), count: shownToday(popup) + 1 }
  setStorage('homePopupRecord', { ...getStorage('homePopupRecord'), [popup.id]: entry })
}
