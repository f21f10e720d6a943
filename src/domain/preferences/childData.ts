import { picture } from '@/utils/picture'
import type { PreferenceItem } from './preferenceItem'
import { toothNotation } from './toothNotation'

const byCase = [
  { id: 0, preLabel: '根据病例情况设计' },
  { id: 1, preLabel: '所有病例都设计' },
  { id: 2, preLabel: '所有病例都不设计' },
]

/** What a clinic can prefer for children's silicone appliances. */
export const childData: PreferenceItem[] = [
  toothNotation,
  {
    key: 2,
    label: '是否添加患者姓名在矫治器上？',
    mode: 'radio',
    illustrate:
      '在矫治器上标记患者姓名，有助于辨别佩戴方向，也可避免与他人的矫治器混淆。<br/>是否添加由医生按自己的习惯决定。',
    option: [
      { id: 0, preLabel: '不添加' },
      { id: 1, preLabel: '添加' },
    ],
  },
  {
    key: 3,
    label: '边缘高度设计',
    mode: 'radio',
    image: picture('edgeHeight.png'),
    illustrate: '边缘高度决定矫治器的包裹范围。<br/>包裹越多，矫治力表达越充分，但异物感也越明显。',
    option: [
      { id: 0, preLabel: '膜龈联合处' },
      { id: 1, preLabel: '龈下2mm左右' },
      { id: 2, preLabel: '仅唇/颊侧在膜龈联合处' },
    ],
  },
  {
    key: 4,
    label: '后牙是否做颌垫？',
    mode: 'radio',
    illustrate: '设计中心会根据诊断信息和矫治要求设计合适的颌垫。<br/>您也可以设置自己的偏好。',
    option: byCase,
  },
  {
    key: 5,
    label: '第二磨牙未萌出情况下的游离端矫治器长度设计',
    mode: 'radio',
    illustrate: '游离端的包裹长度，需要兼顾防止游离端牙齿过度伸长和佩戴的舒适度。',
    option: [
      { id: 0, preLabel: '匹配牙弓长度设计', img: picture('child_preferences_img_0.png') },
      { id: 1, preLabel: '游离端延长1mm', img: picture('child_preferences_img_1.png') },
      { id: 2, preLabel: '游离端缩短1mm', img: picture('child_preferences_img_2.png') },
    ],
  },
  { key: 6, label: '出气孔设计', mode: 'radio', option: byCase },
]
