import { showToast, stopTap } from '@/host'

function boundsText(min: number, max = Infinity): string {
  if (max === Infinity) return `不能小于${min}`
  return min === max ? `须为${max}` : `须在${min}至${max}之间`
}

/** A step was typed that there cannot be, and has been corrected. Nothing is sent with the tap that left its field. */
export function tellSteps(min: number, max?: number, name = '步数'): void {
  showToast(name + boundsText(min, max))
  stopTap()
}
