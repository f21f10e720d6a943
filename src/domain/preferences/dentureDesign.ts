import type { Records } from '@/utils/tableTypes'

/** Design preferences of crowns and bridges; the id of an option is its place in `options`. */
export const preferencesValue: Records<{ label: string; options: readonly string[] }> = {
  2: { label: '咬合关系', options: ['松 0.5mm', '正常 0.3mm', '紧 0.1mm'] },
  3: { label: '邻接关系', options: ['点接触', '面接触', '小面接'] },
  4: { label: '缺牙区', options: ['改良马鞍形', '卫生桥', '子弹形', '偏侧形'] },
  5: { label: '内冠松紧', options: ['松 0.05mm', '正常 0.03mm', '紧 0.01mm'] },
  10: { label: '黑三角', options: ['极限关闭', '部分关闭', '正常关闭'] },
}

interface DesignOption {
  id: number
  value: string
  icon?: string
  selected: boolean
}

export interface DesignPreference {
  text: string
  type?: string
  key: number
  option: DesignOption[]
}

/** The same preferences as a dentist chooses them, in the order in which they are written down. */
export const defaultFormList: readonly DesignPreference[] = [
  {
    text: '咬合关系',
    type: 'occlusal',
    key: 2,
    option: [
      { id: 2, value: '紧 0.1mm', icon: 'iconfont icon-jin', selected: false },
      { id: 1, value: '正常 0.3mm', icon: 'iconfont icon-zhengchang', selected: false },
      { id: 0, value: '松 0.5mm', icon: 'iconfont icon-song', selected: false },
    ],
  },
  {
    text: '邻接关系',
    type: 'adjacency',
    key: 3,
    option: [
      { id: 1, value: '面接触', icon: 'iconfont icon-mian', selected: false },
      { id: 2, value: '小面接', icon: 'iconfont icon-xiaomian', selected: false },
      { id: 0, value: '点接触', icon: 'iconfont icon-dian', selected: false },
    ],
  },
  {
    text: '内冠松紧',
    type: 'copinTightness',
    key: 5,
    option: [
      { id: 2, value: '紧 0.01mm', icon: 'iconfont icon-jin1', selected: false },
      { id: 1, value: '正常 0.03mm', icon: 'iconfont icon-zhengchang1', selected: false },
      { id: 0, value: '松 0.05mm', icon: 'iconfont icon-song1', selected: false },
    ],
  },
  {
    text: '缺牙区',
    type: 'missArea',
    key: 4,
    option: [
      { id: 0, value: '改良马鞍形', icon: 'iconfont icon-gailiang', selected: false },
      { id: 3, value: '偏侧形', icon: 'iconfont icon-piance', selected: false },
      { id: 2, value: '子弹形', icon: 'iconfont icon-zidan', selected: false },
      { id: 1, value: '卫生桥', icon: 'iconfont icon-weisheng', selected: false },
    ],
  },
  {
    text: '黑三角',
    type: 'blackTriangle',
    key: 10,
    option: [
      { id: 2, value: '正常关闭', icon: 'iconfont icon-zhengchangguanbi', selected: false },
      { id: 1, value: '部分关闭', icon: 'iconfont icon-bufenguanbi', selected: false },
      { id: 0, value: '极限关闭', icon: 'iconfont icon-jixianguanbi-01', selected: false },
    ],
  },
]

/** What a veneer asks for instead; its keys are its own. */
export const defaultTiemianList: readonly DesignPreference[] = [
  {
    text: '透明度',
    key: 1,
    option: [
      { id: 0, value: '高透', selected: false },
      { id: 1, value: '低透', selected: false },
    ],
  },
  {
    text: '形态设计',
    key: 2,
    option: [
      { id: 0, value: '标牙形态设计', selected: false },
      { id: 1, value: '按照原牙设计', selected: false },
    ],
  },
]
