import { expect, test } from 'vitest'
import type { Batch } from '@/api/production'
import { batchRows } from '@/routes/order/invisiblePages/detail/records/batchRows'

const json = JSON.stringify
const none = { stepStart: '', stepEnd: '' }
const steps = { stepStart: 3, stepEnd: 5 }
const attachInfo = { activeAUp: steps, activeADown: none, activeANum: 3, activeUp: none, activeDown: none }
const tryIn = (produceInfo: object) => ({ type: 4, tryProduceInfo: { produceInfo } })

test.each<[string, Partial<Batch>, string[]]>([
  ['steps', { type: 1, beginStep: 0, endStep: 20 }, ['矫治器：第0步 至 第20步']],
  ['extra pieces of one membrane', { type: 2, attachInfo }, ['矫治器-A/软膜：3个（上颌：第3步至5步）']],
  ['aligners to try in', tryIn({ upSteps: 0, downSteps: 3, retainerUp: '' }), ['矫治器：3个（下颌：3个）']],
  ['last retainers', { type: 5, attachJson: json({ retainerUp: 30, retainerDown: 25 }) }, ['保持器：2个']],
  [
    'the last retainer of a jaw, with its pieces',
    { type: 5, attachJson: json({ retainerUp: '', retainerDown: 30, produceInfo: { upSteps: '', downSteps: 2 } }) },
    ['保持器：1个|下颌：2个'],
  ],
  [
    'appliances',
    {
      type: 8,
      produceInfo: json([{ name: '扩弓器', accessoryNewList: [{ name: '弹簧', num: 2 }] }, { name: '舌刺' }]),
    },
    ['扩弓器（新增配件：弹簧×2）|舌刺'],
  ],
  [
    "a child's trainers",
    { type: 9, produceInfo: json([{ productName: '训练器', specCode: 'M', num: 1 }]) },
    ['（训练器）M/1个'],
  ],
  ['a broken text', { type: 5, attachJson: '{' }, []],
  ['no text', { type: 8 }, []],
])('what a batch of %s is made of', (_, fields, lines) => {
  const rows = batchRows({ id: 1, type: 1, status: 1, ...fields }, '极光版')
  const shown = rows.map(({ label, text }) => [label, [text ?? []].flat().filter(Boolean).join('|')])
  expect(shown.filter(([, text]) => text).map((row) => row.join(''))).toEqual(lines)
})
