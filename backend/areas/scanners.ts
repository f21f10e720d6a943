import { defineArea, page } from '../area'
import { day } from '../clock'

interface ScanOrder {
  /** Only one of the two platforms gives its orders an id. */
  id?: number
  orderNo: string
  patientName: string
  patientSex: string
  /** An age or a birthday, as the platform has it. */
  patientAge: number | string
  createTime: string
  designType: string | number
  scanType: number
}

interface ScanFile {
  id: number
  name: string
  createTime: string
}

declare module '../area' {
  interface State {
    /** Of the clinics that have joined their scanners, by clinic. */
    scanOrders: Record<string, ScanOrder[] | undefined>
    scanFiles: Record<string, ScanFile[] | undefined>
  }
}

export const scanners = defineArea({
  seed({ clock, newId }) {
    const rows = Array.from({ length: 12 }, (_, index) => ({
      patientName: `口扫患者${index + 1}`,
      patientSex: ['male', 'female', 'undefined'][index % 3],
      createTime: clock.text(-index * day),
    }))
    const scanOrders = () => [
      ...rows.map((row, index) => ({
        ...row,
        id: newId(),
        orderNo: `SH${1001 + index}`,
        patientAge: `${1990 + index}-05-06`,
        designType: ['orthodontic', 'implant', 'repair', 'other'][index % 4],
        scanType: 0,
      })),
      ...rows.map((row, index) => ({
        ...row,
        orderNo: `CO${1001 + index}`,
        patientAge: index ? 20 + index : '',
        designType: [0, 2, 3][index % 3],
        scanType: 1,
      })),
    ]
    const scanFiles = () =>
      rows.map(({ createTime }, index) => ({ id: newId(), name: `口扫文件${index + 1}.zip`, createTime }))
    return {
      scanOrders: { c1: scanOrders(), c3: scanOrders() },
      scanFiles: { c1: scanFiles(), c3: scanFiles() },
    }
  },

  handlers: {
    'POST /tayuline-api/image/shining3d-order': ({ state, clinic, body }) =>
      page(search(state.scanOrders[clinic.clinicId], 0, body.patientName), body),

    'POST /emr-api/corvanta-order/orders': ({ state, clinic, body }) =>
      page(search(state.scanOrders[clinic.clinicId], 1, body.patientName), body),

    'POST /tayuline-api/scan/page': ({ state, clinic, body }) => {
      const words = String(body.name ?? '').trim()
      const { list, ...paging } = page(
        (state.scanFiles[clinic.clinicId] ?? []).filter(({ name }) => name.includes(words)),
        body,
      )
      return { records: list, ...paging }
    },
  },
})

function search(orders: ScanOrder[] = [], scanType: number, name: unknown) {
  const words = String(name ?? '').trim()
  return orders.filter((order) => order.scanType === scanType && order.patientName.includes(words))
}
