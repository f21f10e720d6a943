import type { Texts } from '@/utils/tableTypes'

export const GENDER: Texts = { 0: '男', 1: '女', 2: '-' }

/** The icon for 0 male and 1 female; none for others. */
export const genderIcon = (gender: number | string | undefined) => ({ 0: 'icon-nan', 1: 'icon-nv' })[String(gender)]
