import type { Choice } from '@/utils/tableTypes'

/** Front teeth, which get porcelain and opaque by default and have limits of their own. */
export const defaultPorcelain: readonly string[] = [
  '13',
  '12',
  '11',
  '21',
  '22',
  '23',
  '43',
  '42',
  '41',
  '31',
  '32',
  '33',
]

/** How an implant crown is held. */
export const retentionModeOptions: readonly Choice<string>[] = [
  { type: '粘接固位不开孔（临床粘冠）', text: '粘接固位不开孔（临床粘冠）' },
  { type: '螺丝固位（工厂粘冠）', text: '螺丝固位（工厂粘冠）' },
  { type: '粘接固位留螺丝孔（临床粘冠）', text: '粘接固位留螺丝孔（临床粘冠）' },
  { type: '粘接固位留排溢孔（临床粘冠）', text: '粘接固位留排溢孔（临床粘冠）' },
  { type: '由设计师决定', text: '由设计师决定' },
]

/** Margin of the abutment. */
export const edgeOption: readonly Choice<string>[] = [
  { type: '龈下0.5mm', text: '龈下0.5mm' },
  { type: '龈上0.5mm', text: '龈上0.5mm' },
  { type: '齐龈', text: '齐龈' },
  { type: '其他', text: '其他' },
]

/** Who provides the implant analog (`postSubs`); here `text` is the stored value. */
export const substiTuent: readonly { type: string; text: boolean }[] = [
  { type: '自寄替代体', text: true },
  { type: '使用棠岳替代体', text: false },
]

/** Whether production waits for a 3D plan. */
export const denturelist: readonly { name: string; select: boolean }[] = [
  { name: '直接生产', select: true },
  { name: '确认3D方案后再生产', select: false },
]

/** Whether delivery waits for a look at photos. */
export const confirmDeliveryOptions: readonly Choice[] = [
  { text: '直接发货', type: 0 },
  { text: '我确认后再发货', type: 1 },
]

/** Reasons for a veneer. */
export const DENTAL_PROBLEMS_OPT: readonly { label: string; checked: boolean }[] = [
  { label: '生活性黄牙', checked: false },
  { label: '氟斑牙', checked: false },
  { label: '四环素牙', checked: false },
  { label: '楔形牙', checked: false },
  { label: '牙缝大', checked: false },
  { label: '牙髓坏死', checked: false },
]
