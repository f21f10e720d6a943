import type { Id } from '@/utils/values'
import { emr, tayuline } from './areas'
import type { Page, PageQuery, RecordPage } from './lists'

/** A scan that lies with the maker of the scanner. */
export interface ScanOrder {
  id?: Id
  orderNo?: string
  patientName: string
  /** "male" or "female". */
  patientSex?: string
  patientAge?: Id
  createTime?: string
  designType?: Id
  /** Which maker. */
  scanType?: number
}

export interface ScanQuery extends PageQuery {
  patientName: string
  orderNo: string
  designType: string
}

export const shiningOrder = (query: ScanQuery) => tayuline.post<Page<ScanOrder>>('/image/shining3d-order', query)
export const corvantaOrder = (query: ScanQuery) => emr.post<Page<ScanOrder>>('/corvanta-order/orders', query)

/** A file on the laboratory's own scan platform. */
export interface ScanFile {
  id: Id
  name: string
  createTime?: string
}

export const tayuScan = (query: { name: string; pageNum: number; pageSize: number }) =>
  tayuline.post<RecordPage<ScanFile>>('/scan/page', query)

/** Credentials for the object store that soon end. */
export const getSts = () => emr.get<Record<string, unknown>>('/obs/getSts')
