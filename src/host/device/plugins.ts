import { showToast } from '../feedback'
import { facility } from './shell'

/** The customer-service chat. */
export const openChat = facility('openChat', () => showToast('在线客服请在手机App中使用'))

const enterLiveRoom = facility('openLiveRoom', async () => showToast('直播请在手机App中观看'))

/** Resolves when the live room has closed again, or has not opened. */
export async function openLiveRoom(room: Record<string, unknown>): Promise<void> {
  try {
    await enterLiveRoom(room)
  } catch {
    showToast('直播打开失败，请稍后重试')
  }
}

export const openReplay = facility('openReplay', () => showToast('直播回放请在手机App中观看'))
