import type { ScanFile, ScanOrder } from '@/api/scanner'
import { modelListBtn, scanTypeFormatModelCheck } from '@/domain/models/scanPlatforms'

/** How a model reaches the laboratory: by mail, or as one of the kinds of `modelListBtn`. */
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

const kinds = modelListBtn.map(({ label, value }) => ({ text: label, type: Number(value) }))
export const firstKinds = kinds.slice(0, 5)
export const moreKinds = kinds.slice(5)

export const digitalLabels = (chosen: number[]) =>
  kinds.filter(({ type }) => chosen.includes(type)).map(({ text }) => text)

/** What is kept of a scan that lies with a platform; of a declared one only its type. */
export type ScanRecord = Partial<ScanOrder & ScanFile> & { scanPluginType?: number }

export const declaredScan = (kind: number): ScanRecord => ({ scanType: kind - 2 })

export const kindOfScan = ({ scanPluginType, scanType }: ScanRecord): number | undefined =>
  scanTypeFormatModelCheck[scanPluginType ?? scanType ?? '']
