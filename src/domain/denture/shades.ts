/*
 * Holds the shade guides, the swatches of their pickers and the names of a tooth's layers. A
 * guide's code ties them together: it is the value of an option, the key of the picker's rows and
 * the first part of a stored "guide-shade". The shade helpers look swatches up by guide and value
 * to find their colour and their place among others.
 */
import type { Choice, LabelledValue, Texts } from '@/utils/tableTypes'

/**
 * Codes must be three characters long: `getColorType` compares the first three of a stored shade
 * and `getColorText` cuts off four, so "V29-2M1" reads as "VITA 29色" and "2M1".
 */
export const colorCardOptions: readonly LabelledValue<string>[] = [
  { value: 'V29', label: 'VITA 29色' },
  { value: 'V19', label: 'VITA 19色' },
  { value: 'Y20', label: '义获嘉 20色' },
]

export interface Shade {
  value: string
  color: string
  selected: boolean
  /**
   * Decides between shades of equal configured weight; the higher goes nearer the neck. B1 (6.2)
   * added to A2 (2.2) gives B1, A2.
   */
  order: number
  /** Weight from the back-end's colour settings; the shade picker writes it. */
  sort?: number
}

/* @__NO_SIDE_EFFECTS__ */
function shade(value: string, color: string, order: number): Shade {
  return { value, color, selected: false, order }
}

/* @__NO_SIDE_EFFECTS__ */
function rowsAToD(): Shade[][] {
  // Builds new objects on each call, so V19 and Y20 don't share swatches and a `sort` written to
  // one leaves the other alone.
  return [
    [
      shade('A1', '#FFFBF3', 1.2),
      shade('A2', '#FAF9DE', 2.2),
      shade('A3', '#F7F3DB', 3.2),
      shade('A3.5', '#FBF2D2', 4.2),
      shade('A4', '#F2E7CC', 5.2),
    ],
    [
      shade('B1', '#FCF2D9', 6.2),
      shade('B2', '#F4EBC1', 7.2),
      shade('B3', '#F4EBD1', 8.2),
      shade('B4', '#F9E9BF', 9.2),
    ],
    [
      shade('C1', '#F5E9D0', 1.3),
      shade('C2', '#F3E1B6', 2.3),
      shade('C3', '#F6ECD1', 3.3),
      shade('C4', '#F0DEC8', 4.3),
    ],
    [shade('D2', '#F0DEC8', 7.3), shade('D3', '#F3E2C6', 8.3), shade('D4', '#EFD7A9', 9.3)],
  ]
}

/** Guide to the rows of its picker. */
export const defaultColorCardList: Readonly<Record<string, Shade[][]>> = {
  V29: [
    [shade('0M1', '#FFF', 1.1), shade('0M2', '#FFF', 2.1), shade('0M3', '#FFF', 3.1)],
    [shade('1M1', '#FFFDF2', 1.2), shade('1M2', '#FFFCED', 1.3)],
    [shade('2L1.5', '#FFFBED', 2.2), shade('2L2.5', '#FFFAE8', 2.3)],
    [shade('2M1', '#FFFAE8', 3.2), shade('2M2', '#FFF8E3', 3.3), shade('2M3', '#FFF7DE', 3.4)],
    [shade('2R1.5', '#FFF6DE', 4.2), shade('2R2.5', '#FFF5D9', 4.3)],
    [shade('3L1.5', '#FFF3D9', 5.2), shade('3L2.5', '#FCF0D1', 5.3)],
    [shade('3M1', '#FCEED1', 6.2), shade('3M2', '#FAEACA', 6.3), shade('3M3', '#F7E6C3', 6.4)],
    [shade('3R1.5', '#F7E4C3', 7.2), shade('3R2.5', '#F5E0BC', 7.3)],
    [shade('4L1.5', '#F5DEBC', 8.2), shade('4L2.5', '#F2DAB6', 8.3)],
    [shade('4M1', '#F2D8B6', 9.2), shade('4M2', '#F0D4AF', 9.3), shade('4M3', '#EDCFA8', 9.4)],
    [shade('4R1.5', '#EDCDA8', 10.2), shade('4R2.5', '#EBC9A2', 10.3)],
    [shade('5M1', '#EBC6A2', 11.2), shade('5M2', '#E8C29B', 11.3), shade('5M3', '#E5B88A', 11.4)],
  ],
  V19: [[shade('0M1', '#FFF', 1.1), shade('0M2', '#FFF', 2.1), shade('0M3', '#FFF', 3.1)], ...rowsAToD()],
  Y20: [
    [shade('BL1', '#FFF', 1.1), shade('BL2', '#FFF', 2.1), shade('BL3', '#FFF', 3.1), shade('BL4', '#FFF', 4.1)],
    ...rowsAToD(),
  ],
}

/** Layers of a tooth with two or three shades. */
export const twoArrText: Texts = { 0: '颈', 1: '切' }
/**
 * Index 1 is the edge of two layers but the middle of three, so the number of layers has to pick
 * the table.
 */
export const threeArrText: Texts = { 0: '颈', 1: '中', 2: '切' }

/**
 * `BY_PHOTO` takes its word from the first entry, so that one must stay in front.
 */
export const otherColorOptions: readonly Choice<string>[] = [{ type: '根据比色图确定', text: '根据比色图确定' }]

/** Which shade another guide's shade answers to, and the order of shades. */
export interface ColorConfig {
  /**
   * Asked only when a shade has no weight of its own: with A1 converted to 1M1 and 1M1 weighing 5,
   * A1 weighs 5 too. With neither it weighs 0.
   */
  convert?: Record<string, string>
  sort?: Record<string, number>
}
