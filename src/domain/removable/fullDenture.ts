/** Artificial teeth of a jaw when the chosen product doesn't say. */
export const FULL_DENTURE_TOOTH_NUM = 14

export const FULL_DENTURE_TEETH: Readonly<Record<'up' | 'down', readonly number[]>> = {
  up: [18, 17, 16, 15, 14, 13, 12, 11, 21, 22, 23, 24, 25, 26, 27, 28],
  down: [48, 47, 46, 45, 44, 43, 42, 41, 31, 32, 33, 34, 35, 36, 37, 38],
}

/** The first `count` positions of a jaw, counted from its right wisdom tooth. */
export function fullDentureTeeth(jaw: string, count?: number | null): number[] {
  return jaw === 'up' || jaw === 'down' ? FULL_DENTURE_TEETH[jaw].slice(0, count ?? 0) : []
}
