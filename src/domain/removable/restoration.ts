import type { Texts } from '@/utils/tableTypes'

/** A field of a restoration group; the required ones make the group complete. */
interface RestorationField {
  name: string
  type: string
  required: boolean
}

export const MATERIAL_OPTIONS: readonly RestorationField[] = [
  { name: '支架材料', type: 'support', required: true },
  { name: '人工牙材料', type: 'artificialTooth', required: true },
  { name: '精密附件', type: 'precisionAccessory', required: false },
  { name: '其他配件', type: 'otherAccessory', required: false },
]

export const DESIGN_OPTIONS: readonly { name: string; type: string }[] = [
  { name: '材料', type: 'material' },
  { name: '牙色', type: 'missingColor' },
  { name: '基牙情况', type: 'abutmentLoose' },
  { name: '卡环设计', type: 'snapringDesign' },
  { name: '支托设计', type: 'supportDesign' },
]

export const CONNECTOR_MAP: Texts = { 0: '腭杆', 1: '腭板', 2: '中空腭板' }

/** Clasp kind of an abutment tooth's clasp design. */
export const SNAPRING_DESIGN_TYPE: Texts = { 3: '铸造卡环', 4: '冷弯卡环', 5: '隐形卡环' }

/** Shades of denture teeth; `disabled` marks the regular ones, which cost nothing more. */
export const SPECIAL_COLOR_LIST: readonly (readonly { name: string; color: string; disabled?: boolean }[])[] = [
  [
    { name: 'A1', color: '#FFFBF3' },
    { name: 'A2', color: '#FAF9DE', disabled: true },
    { name: 'A3', color: '#F7F3DB', disabled: true },
    { name: 'A3.5', color: '#FBF2D2' },
    { name: 'A4', color: '#F2E7CC' },
  ],
  [
    { name: 'B1', color: '#FCF2D9' },
    { name: 'B2', color: '#F4EBC1' },
    { name: 'B3', color: '#F4EBD1' },
    { name: 'B4', color: '#F9E9BF' },
  ],
  [
    { name: 'C1', color: '#F5E9D0' },
    { name: 'C2', color: '#F3E1B6' },
    { name: 'C3', color: '#F6ECD1' },
  ],
  [
    { name: 'D1', color: '#F0DEC8' },
    { name: 'D2', color: '#F3E2C6' },
    { name: 'D3', color: '#EFD7A9' },
  ],
]
