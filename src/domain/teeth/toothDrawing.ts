/*
 * Lays out the teeth of both jaws for a drawn chart and holds the choices offered with it. Each
 * jaw is a constant table, built once on loading, whose rows pass a tooth's number, box and number
 * position through one helper. The jaws have a box each: their coordinates overlap, so they cannot
 * share one.
 */
import { picture } from '@/utils/picture'
import type { LabelledValue } from '@/utils/tableTypes'

/** Whether wisdom teeth count. */
export const WISHDOM_TEETH_OPTIONS: readonly LabelledValue[] = [
  { label: '忽略', value: 0 },
  { label: '考虑', value: 1 },
]

/** Chooses a jaw's missing teeth at one tap. */
export const QUICK_OPTIONS: readonly LabelledValue[] = [
  { label: '无缺失', value: 1 },
  { label: '全缺失', value: 0 },
]

/** A tooth of the chart, whose box is 640 × 600; 2 units are 1 px. */
interface ChartTooth {
  fdi: number
  img: string
  x: number
  y: number
  w: number
  h: number
  /** Centre of the number, from the tooth's top left corner; without one it is centred on the tooth. */
  fdi_x?: number
  /**
   * May lie outside the tooth: negative is above it, more than `h` below.
   */
  fdi_y?: number
}

/* @__NO_SIDE_EFFECTS__ */
function tooth(fdi: number, x: number, y: number, w: number, h: number, fdi_x?: number, fdi_y?: number): ChartTooth {
  // The picture is found by the number alone, so a new row needs a file of that name.
  return { fdi, img: picture(`removeDenture/${fdi}.png`), x, y, w, h, fdi_x, fdi_y }
}

/**
 * From the patient's right to the left. Tooth 16 starts at x 70, so -26 centres its number at 44,
 * outside the arch.
 */
export const UP_DENTURE_TEETH: readonly ChartTooth[] = [
  tooth(18, 32, 478, 99, 85, -26),
  tooth(17, 44, 376, 105, 108, -26, 40),
  tooth(16, 70, 287, 104, 111, -26, 40),
  tooth(15, 94, 222, 84, 75, -26, 20),
  tooth(14, 120, 166, 79, 78, -26, 10),
  tooth(13, 156, 111, 70, 82, -26, 6),
  tooth(12, 208, 86, 53, 72, -24, -20),
  tooth(11, 246, 70, 73, 86, undefined, -26),
  tooth(21, 316, 70, 71, 86, undefined, -26),
  tooth(22, 376, 87, 54, 73, 70, -20),
  tooth(23, 410, 111, 70, 82, 96, 6),
  tooth(24, 436, 167, 78, 77, 104, 6),
  tooth(25, 460, 222, 84, 74, 110, 10),
  tooth(26, 466, 287, 105, 111, 131, 40),
  tooth(27, 494, 376, 105, 107, 131, 40),
  tooth(28, 504, 478, 100, 85, 126),
]

/**
 * Here the front teeth lie lowest: the number of 41 is centred at y 461 + 112 = 573, below the
 * tooth.
 */
export const DOWN_DENTURE_TEETH: readonly ChartTooth[] = [
  tooth(48, 32, 56, 100, 85, -26),
  tooth(47, 40, 136, 105, 108, -26, 54),
  tooth(46, 65, 224, 104, 111, -26, 64),
  tooth(45, 94, 320, 84, 75, -26, 56),
  tooth(44, 122, 373, 79, 78, -26, 70),
  tooth(43, 159, 424, 70, 82, -26, 94),
  tooth(42, 208, 457, 53, 72, -14, 100),
  tooth(41, 249, 461, 73, 86, 30, 112),
  tooth(31, 322, 461, 71, 86, 36, 112),
  tooth(32, 381, 457, 54, 73, 52, 100),
  tooth(33, 414, 424, 70, 82, 74, 100),
  tooth(34, 442, 373, 78, 77, 96, 86),
  tooth(35, 465, 320, 84, 74, 112, 68),
  tooth(36, 473, 224, 105, 111, 142, 74),
  tooth(37, 499, 136, 105, 107, 142, 60),
  tooth(38, 511, 56, 100, 85, 136),
]
