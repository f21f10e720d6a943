import { defaultFormList } from './dentureDesign'
import type { PreferenceItem } from './preferenceItem'
import { toothNotation } from './toothNotation'

/** The same options as for a single crown. */
function designItem(key: number, label: string): PreferenceItem {
  const { option } = defaultFormList.find((preference) => preference.key === key)!
  return { key, label, mode: 'radio', option: option.map(({ id, value, icon }) => ({ id, preLabel: value, icon })) }
}

/** What a clinic can prefer for its fixed dentures. */
export const dentureTeethData: PreferenceItem[] = [
  toothNotation,
  designItem(2, '咬合关系设计'),
  designItem(3, '邻接设计'),
  designItem(5, '内冠松紧'),
  designItem(4, '缺牙区设计'),
  designItem(10, '黑三角'),
  {
    key: 6,
    label: '咬合空间不足处理',
    mode: 'radio',
    option: [
      { id: 0, preLabel: '重新取模' },
      { id: 1, preLabel: '调模对颌最多0.5mm' },
      { id: 2, preLabel: '调模对颌最多0.8mm' },
      { id: 3, preLabel: '调模对颌最多1.5mm' },
      { id: 4, preLabel: '我确认后再处理' },
    ],
  },
  {
    key: 7,
    label: '义齿设计方案',
    mode: 'radio',
    option: [
      { id: 0, preLabel: '我确认方案后再生产' },
      { id: 1, preLabel: '直接生产' },
    ],
  },
  {
    key: 8,
    label: '哪种类型订单需要确认成品图片后再发货',
    mode: 'radio',
    labelTip: '选择此项需要您在系统上操作确认后才发货，确认时间直接影响发货时间',
    option: [
      { id: 0, preLabel: '所有订单' },
      { id: 1, preLabel: '仅种植订单' },
      { id: 2, preLabel: '仅6牙位以上连冠订单' },
      { id: 3, preLabel: '无需确认直接发货' },
    ],
  },
  { key: 9, label: '其他偏好', mode: 'textarea', placeholder: '描述请限制在200字内' },
]
