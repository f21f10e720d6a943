import dayjs, { type Dayjs } from 'dayjs'
import utc from 'dayjs/plugin/utc.js'

dayjs.extend(utc)

export type DateValue = Date | number | string

// The Swedish form is the back-end's: 2027-01-31 08:00:00.
const clock = /* @__PURE__ */ new Intl.DateTimeFormat('sv-SE', {
  timeZone: 'Asia/Shanghai',
  dateStyle: 'short',
  timeStyle: 'medium',
})

const NAMES_ITS_ZONE = /T.*(Z|[+-]\d\d:?\d\d)$/

/**
 * What the laboratory's clock and calendar show at a moment, now unless one is given, wherever the phone is.
 * The back-end's texts are such times already. Compare them only with each other, not with milliseconds.
 */
export function labTime(value: DateValue = Date.now()): Dayjs {
  if (typeof value === 'string' && !NAMES_ITS_ZONE.test(value)) return dayjs.utc(value)
  const moment = new Date(value)
  return dayjs.utc(Number.isNaN(moment.getTime()) ? '' : clock.format(moment))
}
