import type { TrayColor } from '@/domain/records/brand'
import { tayuline } from './areas'

/** Colours for the base plates of appliances; here they have no ids. */
export const getRubberTrayColor = () => tayuline.getList<Omit<TrayColor, 'id'>>('/brand/getRubberTrayColor')
