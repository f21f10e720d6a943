import { positionsOf } from '@/domain/denture/positions'

interface CrossTooth {
  /** Its place within the quadrant. */
  digit: number
  /** It is joined with the tooth at its right. */
  linked: boolean
}

const digits = [1, 2, 3, 4, 5, 6, 7, 8]
const fromRight = (quadrant: number) => digits.map((digit) => quadrant * 10 + 9 - digit)
const fromMiddle = (quadrant: number) => digits.map((digit) => quadrant * 10 + digit)

/** As one faces the patient: upper jaw, then lower jaw, the patient's right first. */
const QUADRANTS = [fromRight(1), fromMiddle(2), fromRight(4), fromMiddle(3)]

const isAtRight = (fdi: number) => fdi < 20 || fdi > 40
const quadrantOf = (fdi: number) => Math.floor(fdi / 10)

function isLinked(fdi: number, joined: number[]): boolean {
  const beside = joined.filter((other) => quadrantOf(other) === quadrantOf(fdi))
  if (!isAtRight(fdi)) return fdi !== Math.max(...beside)
  return fdi !== Math.min(...beside) || joined.some((other) => !isAtRight(other))
}

/** The permanent teeth of a denture by quadrant; each entry is one tooth, or a bridge's joined by "-". */
export function toothCross(entries: readonly string[] = []): CrossTooth[][] {
  const pieces = entries.map((position) => positionsOf({ position }).map(Number))
  return QUADRANTS.map((quadrant) =>
    quadrant.flatMap((fdi) => {
      const piece = pieces.find((joined) => joined.includes(fdi))
      return piece ? { digit: fdi % 10, linked: isLinked(fdi, piece) } : []
    }),
  )
}
