import type { Choice, LabelledValue } from '@/utils/tableTypes'

export const badHabitOptions: readonly Choice<boolean>[] = [
  { type: true, text: '存在不良习惯' },
  { type: false, text: '无不良习惯' },
]

interface BadHabit extends LabelledValue {
  /** One of the app's own pictures. */
  showImg: string
}

export const BAD_HABIT_OPTIONS: readonly BadHabit[] = [
  { value: 1, label: '舔牙', showImg: 'childCorrect/tianya.png' },
  { value: 2, label: '吐舌', showImg: 'childCorrect/tushe.png' },
  { value: 3, label: '舔唇', showImg: 'childCorrect/tianchun.png' },
  { value: 4, label: '咬上唇', showImg: 'childCorrect/yaoshangchun.png' },
  { value: 5, label: '咬下唇', showImg: 'childCorrect/yaoxiachun.png' },
  { value: 6, label: '睡觉打鼾', showImg: 'childCorrect/dahan.png' },
  { value: 7, label: '口呼吸', showImg: 'childCorrect/kouhuxi.png' },
  { value: 8, label: '睡觉张口', showImg: 'childCorrect/zhangkou.png' },
  { value: 9, label: '开唇露齿', showImg: 'childCorrect/kaichunluchi.png' },
  { value: 10, label: '偏侧咀嚼', showImg: 'childCorrect/piancejujue.png' },
  { value: 11, label: '吮唇', showImg: 'childCorrect/shunchun.png' },
  { value: 12, label: '吮颊', showImg: 'childCorrect/shunjia.png' },
  { value: 13, label: '吮舌', showImg: 'childCorrect/shunshe.png' },
  { value: 14, label: '吮物', showImg: 'childCorrect/shunwu.png' },
  { value: 15, label: '吮指', showImg: 'childCorrect/shunzhi.png' },
  { value: 16, label: '前伸下颌', showImg: 'childCorrect/qianshenxiahe.png' },
  { value: 17, label: '托腮', showImg: 'childCorrect/tuosai.png' },
  { value: 18, label: '咬铅笔', showImg: 'childCorrect/yaoqianbi.png' },
  { value: 19, label: '咬指甲', showImg: 'childCorrect/yaozhijia.png' },
  { value: 20, label: '睡觉磨牙', showImg: 'childCorrect/moya.png' },
  { value: 21, label: '鼻炎', showImg: 'childCorrect/biyan.png' },
  { value: 22, label: '伸舌W型', showImg: 'childCorrect/shensheW.png' },
  { value: 23, label: '白天嗜睡', showImg: 'childCorrect/shishui.png' },
]
