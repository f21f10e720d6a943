import { type PageNavigation, getStorage, openLiveRoom } from '@/host'
import { type LiveDetail, liveBroadcastpkviewNumber } from '@/api/live'

/** Opens a room that is live now; `left` runs when the user has come out again. */
export async function enterRoom(page: PageNavigation, detail: LiveDetail, left?: () => unknown): Promise<void> {
  const { liveBroadcastVO: room, userAccountVO: viewer, doctorsAccountVO: anchor } = detail
  await liveBroadcastpkviewNumber(room.channelId)
  if (!page.isShown()) return
  void openLiveRoom({
    id: room.id,
    cid: room.channelId,
    accId: anchor.accId,
    token: anchor.token,
    useraccId: viewer.accId,
    tokenUser: viewer.token,
    userToken: getStorage('token'),
  }).then(left)
}
