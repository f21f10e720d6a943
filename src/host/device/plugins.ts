import { showToast } from '../feedback'
import { facility } from './shell'

/** The customer-service chat. */
export const openChat = facility('openChat', () => showToast('在线客服请在手机App中使用'))

/** Resolves when the live room has closed again. */
export const openLiveRoom = facility('openLiveRoom', async () => showToast('直播请在手机App中观看'))

export const openReplay = facility('openReplay', () => showToast('直播回放请在手机App中观看'))
