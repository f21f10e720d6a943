import type { Id } from '@/utils/values'
import { path, tayuline, tenant } from './areas'

/** Pictures are paths below the image host, the anchor's avatar is a whole address. */
export interface LiveRoom {
  id: Id
  name: string
  cover?: string
  /** 0 announced, 1 live now. */
  status: number
  readyStartTime?: string
  accName?: string
  accAvatar?: string
  /** Absent, -1 and 1: the user does not follow the anchor. */
  followStatus?: number
  followId?: Id
  accUserId?: Id
  introduce?: string
  waitLiveCover?: string
  inLiveCover?: string
}

export interface LiveReplay {
  name: string
  cover?: string
  startTime?: string
  playbackUrl: string
}

interface LiveAccount {
  accId: string
  token: string
}

export interface LiveDetail {
  liveBroadcastVO: { id: Id; status: number; channelId: Id }
  doctorsAccountVO: LiveAccount
  userAccountVO: LiveAccount
  liveBroadcastHistoryVO?: LiveReplay[]
}

export const liveAnchorquery = () =>
  tayuline.postRecord<{ records?: LiveRoom[] }>('/liveBroadcast/query', { orderByColumn: '', whetherPage: false })

export const liveAnchordetail = (id: Id) => tayuline.get<LiveDetail>(path`/liveBroadcast/detail/${id}`)

/** Counts the viewer; a room opens only after it. */
export const liveBroadcastpkviewNumber = (channelId: Id) =>
  tayuline.get(path`/liveBroadcast/pk/viewNumber/${channelId}`)

/** `id` is the room's `followId`, `userId` its `accUserId`; status 0 follows, 1 no longer. */
export const liveBroadcastchangeFollow = (data: { id?: Id; status: 0 | 1; userId?: Id }) =>
  tenant.post('/liveBroadcast/changeFollow', data)

export const liveBroadcastfindRelation = (id: Id) => tenant.get(path`/liveBroadcast/findRelation/${id}`)
