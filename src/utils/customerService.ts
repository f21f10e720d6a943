import { openChat } from '@/host'
import { config } from './config'
import { isEmpty, uuid } from './values'

/** Opens the customer-service chat; who has no account chats under a new id. */
export function goKeFu(account: { userId?: string | number; nickName?: string }): void {
  const { userId, nickName } = isEmpty(account.userId) ? { userId: uuid(), nickName: '' } : account
  openChat({
    api_host: config.chatService,
    app_key: config.kufuAPi,
    partnerid: userId,
    user_nick: nickName,
    notificationTopViewBgColor: '#90D12E',
    backgroundColor: '#90D12E',
    show_permission_tips_pop: true,
    service_mode: 2,
  })
}
