import type { ScanFile, ScanOrder } from '@/domain/records/scan'
import { emr, tayuline } from './areas'
import type { PageQuery } from './lists'

export interface ScanQuery extends PageQuery {
  patientName: string
  orderNo: string
  designType: string
}

export const shiningOrder = (query: ScanQuery) => tayuline.postPage<ScanOrder>('/image/shining3d-order', query)
export const corvantaOrder = (query: ScanQuery) => emr.postPage<ScanOrder>('/corvanta-order/orders', query)

export const tayuScan = (query: { name: string; pageNum: number; pageSize: number }) =>
  tayuline.postPage<ScanFile>('/scan/page', query)

/** Credentials for the object store that soon end. */
export const getSts = () => emr.get<Record<string, unknown>>('/obs/getSts')
