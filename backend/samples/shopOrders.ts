import type { Backend } from '../area'
import type { ShopOrder } from '../areas/shopOrders'
import { day } from '../clock'
import { type Sheet, newSheet, sumsOf } from '../core/sheets'

const hour = 3600_000

interface Sample {
  /** How long ago it was made. */
  age: number
  /** Names of goods, which of their specifications, and how many. */
  lines: [string, number, number][]
  isPaid?: boolean
  isSent?: boolean
  isReceived?: boolean
}

const samples: Sample[] = [
  { ...{ age: 21 * day, isPaid: true, isSent: true, isReceived: true }, lines: [['正畸专用牙刷', 0, 20]] },
  { ...{ age: 6 * day, isPaid: true, isSent: true }, lines: [['丁腈检查手套 100只', 1, 5]] },
  {
    age: hour,
    lines: [
      ['正畸护理漱口水', 0, 2],
      ['硅橡胶印模材料', 1, 1],
    ],
  },
]

/** Orders of 丁门诊: one to be paid, one on its way, one received. */
export function sampleShopOrders(
  backend: Backend,
  billFor: (state: Backend['state'], clinicId: string, lines: ShopOrder['lines']) => Sheet,
): ShopOrder[] {
  const { state, clock } = backend
  const clinicId = 'c4'
  return samples.map(({ age, lines: wanted, isPaid, isSent, isReceived }, at): ShopOrder => {
    const lines = wanted.map(([name, spec, num]) => ({
      ...{ specId: state.goods.find((one) => one.name === name)!.specs[spec].id, num, makes: [] },
    }))
    const orderId = backend.newId()
    const createTime = clock.text(-age)
    const sheet = newSheet(backend, {
      ...{ ...billFor(state, clinicId, lines), orderId: String(orderId), createTime, savedTime: clock.now() - age },
    })
    if (isPaid) {
      const sums = sumsOf(backend, sheet)
      sheet.paid = { time: createTime, payType: 0, balance: 0, third: sums.payable, sums }
    }
    return {
      ...{ orderId, orderNo: `M${createTime.slice(2, 10).replaceAll('-', '')}000${at + 1}`, clinicId, lines },
      ...{ address: state.addresses.find((one) => one.clinicId === clinicId)!, createTime },
      parcels: isSent
        ? [{ expressNo: `SF100${at}`, createTime: clock.text(day - age), specIds: lines.map(({ specId }) => specId) }]
        : [],
      receiveTime: isReceived ? clock.text(4 * day - age) : undefined,
    }
  })
}
