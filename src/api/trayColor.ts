import type { TrayColor } from '@/domain/records/brand'
import { tayuline } from './areas'

/** Colours for the base plates of appliances. */
export const getRubberTrayColor = () => tayuline.getList<TrayColor>('/brand/getRubberTrayColor')
