import { picture } from '@/utils/picture'
import type { Choice, LabelledValue } from '@/utils/tableTypes'

export const badHabitOptions: readonly Choice<boolean>[] = [
  { type: true, text: '存在不良习惯' },
  { type: false, text: '无不良习惯' },
]

interface BadHabit extends LabelledValue {
  showImg: string
}

export const BAD_HABIT_OPTIONS: readonly BadHabit[] = [
  { value: 1, label: '舔牙', showImg: picture('childCorrect/tianya.png') },
  { value: 2, label: '吐舌', showImg: picture('childCorrect/tushe.png') },
  { value: 3, label: '舔唇', showImg: picture('childCorrect/tianchun.png') },
  { value: 4, label: '咬上唇', showImg: picture('childCorrect/yaoshangchun.png') },
  { value: 5, label: '咬下唇', showImg: picture('childCorrect/yaoxiachun.png') },
  { value: 6, label: '睡觉打鼾', showImg: picture('childCorrect/dahan.png') },
  { value: 7, label: '口呼吸', showImg: picture('childCorrect/kouhuxi.png') },
  { value: 8, label: '睡觉张口', showImg: picture('childCorrect/zhangkou.png') },
  { value: 9, label: '开唇露齿', showImg: picture('childCorrect/kaichunluchi.png') },
  { value: 10, label: '偏侧咀嚼', showImg: picture('childCorrect/piancejujue.png') },
  { value: 11, label: '吮唇', showImg: picture('childCorrect/shunchun.png') },
  { value: 12, label: '吮颊', showImg: picture('childCorrect/shunjia.png') },
  { value: 13, label: '吮舌', showImg: picture('childCorrect/shunshe.png') },
  { value: 14, label: '吮物', showImg: picture('childCorrect/shunwu.png') },
  { value: 15, label: '吮指', showImg: picture('childCorrect/shunzhi.png') },
  { value: 16, label: '前伸下颌', showImg: picture('childCorrect/qianshenxiahe.png') },
  { value: 17, label: '托腮', showImg: picture('childCorrect/tuosai.png') },
  { value: 18, label: '咬铅笔', showImg: picture('childCorrect/yaoqianbi.png') },
  { value: 19, label: '咬指甲', showImg: picture('childCorrect/yaozhijia.png') },
  { value: 20, label: '睡觉磨牙', showImg: picture('childCorrect/moya.png') },
  { value: 21, label: '鼻炎', showImg: picture('childCorrect/biyan.png') },
  { value: 22, label: '伸舌W型', showImg: picture('childCorrect/shensheW.png') },
  { value: 23, label: '白天嗜睡', showImg: picture('childCorrect/shishui.png') },
]
