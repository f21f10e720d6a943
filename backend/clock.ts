const hours8 = 8 * 3600_000
export const day = 24 * 3600_000

/** Milliseconds of a time that the clock has told as text. */
export const timeOf = (text: string): number => Date.parse(`${text.replace(' ', 'T')}+08:00`)

/** The laboratory's clock. It runs with the machine's until it is set; then it stands still. */
export class Clock {
  private fixed?: number

  now() {
    return this.fixed ?? Date.now()
  }

  /** "2027-01-31 09:00:00" is meant in the laboratory's zone; without a time the clock runs again. */
  set(time?: string | number | Date) {
    if (typeof time === 'string' && !/(Z|[+-]\d\d:?\d\d)$/.test(time)) {
      time = time.replace(' ', 'T') + (time.length === 10 ? 'T00:00:00' : '') + '+08:00'
    }
    const fixed = time === undefined ? undefined : new Date(time).getTime()
    if (Number.isNaN(fixed)) throw new Error(`Not a time: ${time}`)
    this.fixed = fixed
  }

  advance(milliseconds: number) {
    this.fixed = this.now() + milliseconds
  }

  /** Lets something happen so many milliseconds ago. */
  ago(milliseconds: number, act: () => void) {
    const { fixed } = this
    this.fixed = this.now() - milliseconds
    act()
    this.fixed = fixed
  }

  /** "YYYY-MM-DD HH:mm:ss" in Shanghai, now or a number of milliseconds from now. */
  text(later = 0) {
    return new Date(this.now() + later + hours8).toISOString().slice(0, 19).replace('T', ' ')
  }

  date(later = 0) {
    return this.text(later).slice(0, 10)
  }
}
