import type { Id } from '@/utils/values'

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

/** A file on the laboratory's own scan platform. */
export interface ScanFile {
  id: Id
  name: string
  createTime?: string
}
