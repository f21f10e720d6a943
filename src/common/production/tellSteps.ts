import { showToast, stopTap } from '@/host'

/** A step was typed that cannot be made, and has been corrected. Nothing is ordered with the tap that left its field. */
export function tellSteps(min: number, max: number): void {
  showToast(`步数须在${min}至${max}之间`)
  stopTap()
}
