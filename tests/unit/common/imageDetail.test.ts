import { h, reactive } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import ImageDetail from '@/common/media/ImageDetail.vue'
import { showOnPage } from './phonePage'

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue()
})
afterEach(() => void vi.useRealTimers())

it('plays the video in view only, and begins it anew once it is swiped back', async () => {
  const shown = reactive({ visible: true, videoList: ['/1.mp4', '/2.mp4'], imageList: ['/3.png', '/4.png', '/5.png'] })
  await showOnPage(() =>
    shown.visible
      ? h(ImageDetail, { ...shown, 'onUpdate:visible': (visible) => (shown.visible = visible) })
      : h('p', '关了'),
  )
  const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)
  const look = () => [
    document.querySelector('.viewer > span')?.textContent,
    ...[...document.querySelectorAll('video')].map((video) => video.getAttribute('src')),
  ]
  async function swipe(from: number, to: number) {
    const track = document.querySelector('.van-swipe__track')!
    const touch = (type: string, clientX: number) =>
      track.dispatchEvent(Object.assign(new Event(type, { cancelable: true }), { touches: [{ clientX, clientY: 0 }] }))
    touch('touchstart', from)
    await wait(50)
    touch('touchmove', to)
    touch('touchend', to)
    await wait(0)
  }

  await wait(0)
  expect(look()).toEqual(['1/5', '/1.mp4'])
  await swipe(300, 50)
  expect(look()).toEqual(['2/5', '/2.mp4'])
  await swipe(300, 50)
  expect(look()).toEqual(['3/5'])
  await swipe(50, 300)
  await wait(400)
  expect(look()).toEqual(['2/5'])
  await wait(100)
  expect(look()).toEqual(['2/5', '/2.mp4'])
  document.querySelector<HTMLElement>('.van-swipe-item')!.click()
  await wait(0)
  expect(document.querySelector('.viewer')).toBeNull()
})
