import type { Backend } from '../area'
import type { BroadcastRoom } from '../areas/articles'

/** One is on air, one is announced. */
export function sampleLiveRooms({ clock, newId }: Backend): BroadcastRoom[] {
  const time = (hours: number) => clock.text(hours * 3600_000).slice(0, 16)
  const replay = { name: '硅橡胶取模的五个要点', cover: 'static/products/bracket-guide.svg' }
  const room = { introduce: '', waitLiveCover: '', inLiveCover: '', replays: [] }
  return [
    {
      ...{ ...room, id: newId(), accUserId: newId(), accName: '测试讲师甲', channelId: newId(), status: 1 },
      ...{ name: '隐形矫治器的日常护理', cover: 'static/products/retainer.svg' },
      readyStartTime: time(-1),
      replays: [{ ...replay, startTime: time(-14 * 24), playbackUrl: 'https://live.example/replay/1' }],
    },
    {
      ...{ ...room, id: newId(), accUserId: newId(), accName: '测试讲师乙', channelId: newId(), status: 0 },
      ...{ name: '儿童早期矫治病例讨论', cover: 'static/products/child-trainer.svg' },
      readyStartTime: time(24),
    },
  ]
}
