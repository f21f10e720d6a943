import { expect, test } from 'vitest'
import { mediaOf } from '@/domain/shop/goodsMedia'
import { holdText, mostOf } from '@/routes/components/confirmOrder/goods/goods'
import { config } from '@/utils/config'

const now = new Date('2026-05-06T10:30:00+08:00')
test.each([
  ['2026-05-06 12:00:00', '1时30分'],
  ['2026-05-06 11:29:30', '1时0分'],
  ['2026-05-06 10:30:30', '0时1分'],
  ['2026-05-06 10:30:00', ''],
  [undefined, ''],
])('goods are kept until %s', (deadline, text) => {
  expect(holdText(deadline, now)).toBe(text)
})

test.each([
  [{ stock: 5, maxOrderNum: 3 }, 3],
  [{ stock: 2, maxOrderNum: 3 }, 2],
  [{ stock: 5, maxOrderNum: 0 }, 5],
  [{ stock: 0, maxOrderNum: 3 }, 0],
])('of %o can be bought %i', (spec, most) => {
  expect(mostOf({ id: 1, ...spec })).toBe(most)
})

test('a video without its version is left out', () => {
  const { imageList, videoList } = mediaOf({ image: 'a.png;;b.png', video: 'a.mp4;b.mp4', videoVersion: ';2' })
  expect(imageList).toHaveLength(2)
  expect(videoList).toEqual([`${config.videoServer}/b.mp4?version=2`])
})
