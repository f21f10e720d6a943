import type { StoredFile } from '@/domain/records/image'

/** A case's own model files, by what they are called where their first name is unknown. */
export const modelFileTexts: Readonly<Record<string, string>> = {
  modelZip: '模型.ZIP',
  fileMaxilla: '上颌.STL',
  fileMandible: '下颌.STL',
  fileOcclusion: '咬合1.STL',
  fileOcclusion2: '咬合2.STL',
  scanningRod1: '上颌扫描杆.STL',
  scanningRod2: '下颌扫描杆.STL',
}

const trueColorTexts: Readonly<Record<string, string>> = {
  maxillaTrueColor: '上颌真彩图',
  mandibleTrueColor: '下颌真彩图',
  scanningRod1TrueColor: '上颌扫描杆真彩图',
  scanningRod2TrueColor: '下颌扫描杆真彩图',
}

export const trueColorNames = Object.keys(trueColorTexts)

/** The name that the file had on the clinic's computer, else what it shows. */
export function modelFileName({ photoName, initName }: Pick<StoredFile, 'photoName' | 'initName'>): string {
  // Models of another bite have the same names with its mark.
  const file = photoName.replace(/_(GMF|Target)$/, '')
  return initName || modelFileTexts[file] || trueColorTexts[file] || photoName
}
