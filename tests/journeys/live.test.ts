import type { Page } from '@playwright/test'
import { expect, test } from './fixture'

const HOME = '/#/pages/home/home'

/** Rooms that the phone was asked to open. */
const opened = (page: Page) => page.evaluate(() => (window as unknown as { opened: unknown[] }).opened)
const entry = (page: Page) => page.getByRole('button', { name: '棠岳直播' })

test.beforeEach(async ({ page, backend }) => {
  await backend.as('13800000002')
  await page.addInitScript(() => {
    const opened: unknown[] = []
    Object.assign(window, { opened })
    window.phoneShell = {
      openLiveRoom: async (room) => void opened.push(room),
      openReplay: (replay) => void opened.push(replay),
    }
  })
})

test('from the home tab to the rooms: the anchor is followed, only a room on air opens', async ({ page, backend }) => {
  const [onAir, announced] = backend.state.liveRooms
  await page.goto(HOME)
  await entry(page).click()
  await expect(page).toHaveURL(/livedetails/)

  const follow = page.getByRole('button', { name: '关注' })
  await expect(follow).toHaveText([/关注/, /关注/])
  await follow.first().click()
  await expect(page.getByText('关注成功')).toBeVisible()
  await expect(follow).toHaveText(['已关注', /^\s*关注/])
  await follow.first().click()
  await expect(page.getByText('取消关注成功')).toBeVisible()
  expect(backend.state.follows).toEqual([])

  await page.getByRole('button', { name: announced.name }).click()
  await expect(page.getByText('直播未开始')).toBeVisible()
  expect(await opened(page)).toEqual([])

  await page.getByRole('button', { name: onAir.name }).click()
  const token = await page.evaluate(() => JSON.parse(localStorage.token))
  const room = {
    ...{ id: onAir.id, cid: onAir.channelId, userToken: token },
    ...{ accId: `anchor-${onAir.accUserId}`, token: `anchor-room-${onAir.id}` },
    ...{ useraccId: 'viewer-u2', tokenUser: `viewer-room-${onAir.id}` },
  }
  await expect.poll(() => opened(page)).toEqual([room])
  await page.getByRole('button', { name: onAir.replays[0].name }).click()
  expect(await opened(page)).toEqual([room, { playbackUrl: onAir.replays[0].playbackUrl }])
})

test('a single room on air opens from the home tab, without rooms the live banners stand there', async ({
  page,
  backend,
}) => {
  const [onAir, announced] = backend.state.liveRooms
  backend.switches.refuse(/home\/open\/mall/, {
    code: 200,
    data: { liveBannerList: [{ picture: 'static/homeBanner.png', url: '/components/school/school' }] },
  })
  backend.state.liveRooms = [onAir]
  await page.goto(HOME)
  await entry(page).click()
  await expect.poll(() => opened(page)).toMatchObject([{ id: onAir.id }])

  backend.state.liveRooms = [{ ...announced, status: 2 }]
  await page.reload()
  await expect(entry(page)).toHaveCount(0)
  await page.locator('.offers').getByRole('button').click()
  await expect(page).toHaveURL(/school/)
})
