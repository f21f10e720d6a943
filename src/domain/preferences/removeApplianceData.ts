import type { TrayColor } from '@/domain/records/brand'
import type { PreferenceItem } from './preferenceItem'

const COLORS = ['浅云透', '霞光红', '柠檬黄', '琉璃蓝', '果果绿', '凝夜紫', '落日橙', '祖母绿', '奶油粉']

const trayColor: PreferenceItem & { mode: 'radio' } = {
  key: 7,
  label: '胶托颜色',
  mode: 'radio',
  option: COLORS.map((preLabel, id) => ({ id, preLabel })),
}

/** From now on the laboratory's own colours are offered. */
export function offerTrayColors(colors: TrayColor[]): void {
  trayColor.option = colors.filter(({ enable }) => enable).map(({ id, name }) => ({ id, preLabel: name }))
}

/** What a clinic can prefer for its removable appliances. */
export const removeApplianceData: PreferenceItem[] = [
  {
    key: 1,
    label: '固位方式是否有特殊的要求',
    mode: 'radio',
    option: [
      { id: 0, preLabel: '有', type: 'textarea', placeholder: '特殊要求说明，请限制在200字内', therebe: 250 },
      { id: 1, preLabel: '无要求，以生产固位方式为准' },
    ],
  },
  {
    key: 2,
    label: '平导/斜导设计选择',
    mode: 'radio',
    option: [
      { id: 0, preLabel: '覆盖前牙区（间隙球固位）' },
      { id: 1, preLabel: '覆盖全牙区（箭头卡固位）' },
    ],
  },
  {
    key: 3,
    label: '平导/斜导是否解剖式设计选择',
    mode: 'radio',
    option: [
      { id: 0, preLabel: '解剖式' },
      { id: 1, preLabel: '非解剖式' },
    ],
  },
  {
    key: 4,
    label: '含推簧的产品，推簧是否用胶托覆盖',
    mode: 'radio',
    option: [
      { id: 0, preLabel: '覆盖' },
      { id: 1, preLabel: '不覆盖' },
    ],
  },
  {
    key: 5,
    label: '针对含唇弓的产品，是否添加唇弓？',
    mode: 'radio',
    option: [
      { id: 0, preLabel: '添加（可能无效果反而对矫正有影响）' },
      { id: 1, preLabel: '不添加' },
      { id: 2, preLabel: '由生产判断是否添加' },
    ],
  },
  {
    key: 6,
    label: '数字模型打印的工作模是否寄出？（注意：生产使用会出现破损污染情况）',
    mode: 'radio',
    option: [
      { id: 0, preLabel: '是' },
      { id: 1, preLabel: '否' },
    ],
  },
  trayColor,
  { key: 8, label: '其他说明', mode: 'textarea', placeholder: '其他情况描述限制在200字内' },
]
