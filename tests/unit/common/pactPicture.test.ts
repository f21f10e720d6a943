import { expect, test, vi } from 'vitest'
import { openCanvas } from '@/host'
import { drawPact, pactLines } from '@/common/pay/pactPicture'

const fillText = vi.fn()
vi.mock('@/host', () => ({
  measureText: (text: string) => text.length,
  openCanvas: vi.fn(() => ({ fillRect: () => {}, fillText })),
  exportCanvas: () => Promise.resolve('pact.png'),
}))

/** Every sign 67 px wide: ten in a line. */
const lines = (html: string) => pactLines(html, (text) => text.length * 67)
const texts = (html: string) => lines(html).map((segments) => segments.map(({ text }) => text).join(''))

test.each([
  ['paragraphs', '<h3>甲</h3>\n  <p>乙&ldquo;&nbsp;&amp;</p>', ['甲', '乙“ &', '']],
  ['line breaks', '<br><BR/>甲<br><br><br>乙', ['甲', '', '乙']],
  ['a text that fills more than a line', '<div>一二三四五六七八九十 一二</div>', ['一二三四五六七八九十', '一二', '']],
])('lays out %s', (_, html, result) => expect(texts(html)).toEqual(result))

test('gives each text its colour', () => {
  const html =
    '甲<span style="color: red">乙<b>丙</b>丁</span><font color="#00f">戊</font><i style="color:red;background-color:blue">己</i>'
  expect(lines(html)).toEqual([
    [
      { text: '甲', color: '#333333', x: 0 },
      { text: '乙丙丁', color: 'red', x: 67 },
      { text: '戊', color: '#00f', x: 268 },
      { text: '己', color: 'blue', x: 335 },
    ],
  ])
})

test.each([
  ['two paragraphs', '<p>甲</p><p>乙</p>', 291, 2],
  ['more lines than a phone can draw', '<p>甲</p>'.repeat(499), 20_000, 440],
])('draws %s', async (_, html, height, drawn) => {
  fillText.mockClear()
  await drawPact(document.createElement('canvas'), '协议', html)
  expect(vi.mocked(openCanvas).mock.lastCall?.[2]).toBe(height)
  expect(fillText).toHaveBeenCalledTimes(1 + drawn)
})
