import { isEmpty } from '@/utils/values'
import { PARTNER_BRAND } from './partnerBrand'

const FACTORIES: Record<number | string, string> = { 1: '杭州', 4: '珠海', 12: '成都' }

/** Where a factory receives parcels. */
export interface FactoryAddress {
  name?: string
  phone?: string
  province?: string
  city?: string
  district?: string
  address?: string
  cityCode?: string
}

export interface ReceivingFactory {
  factoryName: string
  /** Where its models are sent, in a word. */
  addressName: string
  options: { label: string; text?: string }[]
}

/** Where models of a case are sent to. */
export function formatFactoryData(
  brandSeries: string | undefined,
  factoryId: number | string | undefined,
  address: FactoryAddress | undefined,
  brandName?: string,
): ReceivingFactory | Record<string, never> {
  if (isEmpty(brandSeries) || isEmpty(factoryId) || isEmpty(address)) return {}
  const { name, phone, province = '', city = '', district = '', address: street = '', cityCode } = address
  const ownName = FACTORIES[factoryId] ?? ''
  const [factoryName, addressName] = brandName === PARTNER_BRAND ? ['第三方', '该厂区'] : [ownName, ownName]
  return {
    factoryName,
    addressName,
    options: [
      { label: '收件厂区', text: cityCode },
      { label: '收件人', text: name },
      { label: '收件电话', text: phone },
      { label: '收件地址', text: province + city + district + street },
    ],
  }
}
