import type { LabelledValue } from '@/utils/tableTypes'

/** Sources of a digital model, in the order of their buttons; 1 is a file of the user's own. */
export const modelListBtn: readonly LabelledValue[] = [
  { label: '棠小岳口扫平台', value: 12 },
  { label: '柯梵达口扫', value: 3 },
  { label: '先临口扫', value: 2 },
  { label: '频泰口扫', value: 8 },
  { label: '本地上传', value: 1 },
  { label: '美迪特MEDIT', value: 4 },
  { label: 'iTero', value: 5 },
  { label: '蓝野口扫', value: 6 },
  { label: '菲森口扫', value: 7 },
  { label: '八颗牙', value: 9 },
  { label: '宇森口扫', value: 10 },
  { label: 'Dentsply Sirona', value: 11 },
  { label: '联耀口扫', value: 13 },
]

/** `scanPluginType` or `scanType` of a stored scan order to its source in `modelListBtn`. */
export const scanTypeFormatModelCheck: Readonly<Partial<Record<number | string, number>>> = {
  0: 2,
  1: 3,
  2: 4,
  3: 5,
  4: 6,
  5: 7,
  6: 8,
  7: 9,
  8: 10,
  9: 11,
  10: 12,
  11: 13,
}

/** Brands of the scan rod of an implant; "其他" asks for one. */
export const scanRodBrandOptions: readonly string[] = [
  '棠岳/沛可可',
  '西科码',
  '安特',
  '和泰来',
  '必励',
  '柯润玺',
  '贝斯美',
  '天琪',
  '智立能',
  '德诺雅',
  '斯柏美',
  '敦瑞特',
  '其他',
  '不确定',
]
