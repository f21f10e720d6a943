import type { PreferenceItem } from './preferenceItem'

export const toothNotation: PreferenceItem = {
  key: 1,
  label: '牙位记录法',
  mode: 'radio',
  option: [
    { id: 1, preLabel: '国际牙科联盟牙位标记法（18-48）' },
    { id: 2, preLabel: 'Universal牙位标记法 (#1-#32)' },
    { id: 0, preLabel: 'Palmer牙位标记法（UR8-LR8）' },
  ],
}
