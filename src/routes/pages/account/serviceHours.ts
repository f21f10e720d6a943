import { labTime } from '@/utils/time/labTime'

/** The line opens a minute past the hour; both times are "HH:mm". */
export function isServiceTime(start: string, end: string): boolean {
  const now = labTime().format('HH:mm')
  return now >= `${start.slice(0, 2)}:01` && now < end
}
