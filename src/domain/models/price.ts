import type { Charge } from '@/domain/records/brand'

/** What the work on a digital model costs with a brand of removable dentures, in yuan. */
export const digitalModelPrice = ({ other = [] }: { other?: Charge[] }): number =>
  Number(other.find(({ charge }) => charge === '数字模型')?.price ?? 0)
