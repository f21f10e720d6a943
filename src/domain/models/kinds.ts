import type { ScanFile, ScanOrder } from '@/domain/records/scan'

/** How a model reaches the laboratory: by mail, or as one of `kinds`. */
export const MAILED = 0
export const UPLOADED = 1
/** Platforms on which the scan is picked. */
export const SHINING = 2
export const CORVANTA = 3
export const TAYU = 12

export const isPicked = (kind: number) => kind === SHINING || kind === CORVANTA || kind === TAYU
/** The clinic sends the scan from the scanner's own software. */
export const isDeclared = (kind: number) => kind > UPLOADED && !isPicked(kind)
export const isDigital = (kind: number) => kind !== MAILED

/** Sources of a digital model, in the order of their buttons. */
const kinds = [
  { text: '棠小岳口扫平台', type: TAYU },
  { text: '柯梵达口扫', type: CORVANTA },
  { text: '先临口扫', type: SHINING },
  { text: '频泰口扫', type: 8 },
  { text: '本地上传', type: UPLOADED },
  { text: '美迪特MEDIT', type: 4 },
  { text: 'iTero', type: 5 },
  { text: '蓝野口扫', type: 6 },
  { text: '菲森口扫', type: 7 },
  { text: '八颗牙', type: 9 },
  { text: '宇森口扫', type: 10 },
  { text: 'Dentsply Sirona', type: 11 },
  { text: '联耀口扫', type: 13 },
]

export const firstKinds = kinds.slice(0, 5)
export const moreKinds = kinds.slice(5)

export const digitalLabels = (chosen: number[]) =>
  kinds.filter(({ type }) => chosen.includes(type)).map(({ text }) => text)

/** What is kept of a scan that lies with a platform; of a declared one only its type. */
export type ScanRecord = Partial<ScanOrder & ScanFile> & { scanPluginType?: number }

/** A stored scan numbers the platforms from 0 on. */
const FIRST_PLATFORM = 2

export const declaredScan = (kind: number): ScanRecord => ({ scanType: kind - FIRST_PLATFORM })

export function kindOfScan({ scanPluginType, scanType }: ScanRecord): number | undefined {
  const kind = Number(scanPluginType ?? scanType ?? NaN) + FIRST_PLATFORM
  return kinds.find(({ type }) => type === kind && type !== UPLOADED)?.type
}
