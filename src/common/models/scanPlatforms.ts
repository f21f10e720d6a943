import { type ScanQuery, corvantaOrder, shiningOrder } from '@/api/scanner'
import { CORVANTA, SHINING } from '@/domain/models/kinds'
import type { Texts } from '@/utils/tableTypes'

/** Makers of scanners that keep a clinic's scans. */
interface ScanPlatform {
  name: string
  /** Above a scan that can no longer be changed. */
  heading: string
  numberLabel: string
  designTypes: Texts
  load: typeof shiningOrder
  /** For a clinic that has no scans there. */
  emptyText?: string
  /** How a clinic joins its scanner. */
  guide: string
}

export const scanPlatforms: Readonly<Record<number, ScanPlatform>> = {
  [SHINING]: {
    name: '先临口扫',
    heading: '先临三维',
    numberLabel: '先临单号：',
    designTypes: { orthodontic: '正畸', implant: '种植', repair: '修复', other: '其他' },
    load: (query: ScanQuery) => shiningOrder(query),
    emptyText: '请先前往电脑网页版棠岳云舟，进行先临口扫云平台绑定',
    guide: '/先临口扫关联设置须知.pdf',
  },
  [CORVANTA]: {
    name: '柯梵达口扫',
    heading: '柯梵达口扫',
    numberLabel: '柯梵达编号：',
    designTypes: { 0: '正畸', 2: '修复', 3: '检查' },
    load: (query: ScanQuery) => corvantaOrder(query),
    guide: '/柯梵达口扫设置须知.pdf',
  },
}

/** "male" and "female" as the app's own numbers. */
export const scannedGender = (sex: string | undefined) => ({ male: 0, female: 1 })[sex ?? '']
