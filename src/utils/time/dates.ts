import { isEmpty } from '../values'
import { DATE, DATE_TIME } from './formats'
import { type DateValue, labTime } from './labTime'

type MaybeDate = DateValue | null | undefined

const WEEK = '日一二三四五六'
const NEAR_DAYS = ['今天', '明天', '后天']

/** The first run of each of y, M, d, H, m and s stands for its number, w for the day of the week. */
export function formatDate(value: MaybeDate, pattern = 'yyyy-MM-dd HH:mm:ss'): string {
  if (isEmpty(value)) return ''
  const time = labTime(value)
  if (!time.isValid()) return ''
  const numbers = { M: time.month() + 1, d: time.date(), H: time.hour(), m: time.minute(), s: time.second() }
  let text = pattern.replace(/y+/, (run) => time.format('YYYY').slice(-run.length))
  for (const [letter, number] of Object.entries(numbers)) {
    text = text.replace(new RegExp(`${letter}+`), (run) => String(number).padStart(Math.min(run.length, 2), '0'))
  }
  return text.replace('w', WEEK[time.day()])
}

export function addDate(value: MaybeDate, days?: number | string | null): string {
  return isEmpty(value)
    ? ''
    : labTime(value)
        .add(Number(days) || 0, 'day')
        .format(DATE_TIME)
}

/** For tables: "-" where there is no date. */
export function dayFormart(value: MaybeDate): string {
  return formatDate(value, 'yyyy-MM-dd') || '-'
}

function dateToWeek(value: DateValue): string {
  return formatDate(value, '星期w').replace('日', '天')
}

/** "（今天）", "（明天）", "（后天）", or the day of the week. */
export function getTimeSuffix(day: string, today?: DateValue): string {
  const near = NEAR_DAYS.find((_, ahead) => day === labTime(today).add(ahead, 'day').format(DATE))
  return `（${near ?? dateToWeek(day)}）`
}

/** The seven days from today on which a courier can come. */
export function getWeekTime(): string[] {
  return Array.from({ length: 7 }, (_, ahead) => {
    const day = labTime().add(ahead, 'day').format(DATE)
    return day + getTimeSuffix(day)
  })
}

/** A time without its seconds. */
export function simplifytime(text: string | null | undefined): string | undefined {
  return isEmpty(text) ? undefined : text.slice(0, -3)
}

/** The hours in which a courier comes: "2027-01-31（今天） 09:00-10:00". */
export function formatExpressTime(start: string, end: string, today?: DateValue): string {
  const [from, to] = [labTime(start), labTime(end)]
  const day = from.format(DATE)
  return `${day}${getTimeSuffix(day, today)} ${from.format('HH:mm')}-${to.format('HH:mm')}`
}
