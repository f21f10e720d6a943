import type { EquityPackage } from '@/api/caseCreation'
import type { OrderType } from '@/domain/products'
import type { Brand } from '@/domain/records/brand'
import type { State } from '../area'

declare module '../area' {
  interface State {
    /** By order type. */
    brands: Record<number, Brand[]>
    /** By the order type that can take them. */
    equityPackages: Record<number, EquityPackage[]>
  }
}

export const brandOf = ({ brands }: State, orderType: OrderType, brandId: unknown): Brand | undefined =>
  brands[orderType]?.find(({ id }) => id === Number(brandId))
