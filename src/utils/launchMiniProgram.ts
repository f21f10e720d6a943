import {
  type ShareService,
  callPartnerHost,
  getShareServices,
  getStorage,
  openMiniProgram,
  partnerStart,
  showToast,
} from '@/host'
import { config } from './config'

let weixin: ShareService | undefined

/** Pages that can pay or share look for the phone's WeChat when they load. */
export async function getSweixin(skip = partnerStart.value): Promise<void> {
  if (skip) return
  try {
    weixin = (await getShareServices()).find(({ id }) => id === 'weixin')
  } catch {
    showToast('获取微信分享服务错误')
  }
}

/** The mini program's landing page takes the page that is meant, with its query, as its own query. */
function landingPage(page: string): string {
  const query = `path=${page.startsWith('/') ? '' : '/'}${page}`.replace('?', '&')
  const signedIn = /&token=/.test(query)
  return `pages/home/reloadPage?${query}${signedIn ? '' : `&token=${getStorage('token') ?? ''}`}`
}

export function launchMiniProgram(page: string): void {
  if (partnerStart.value) return pexLaunchMiniProgram(page)
  if (!weixin) return showToast('请在装有微信的手机App中使用微信支付')
  void openMiniProgram({ id: config.miniProgramId, path: landingPage(page), type: config.appletENV })
}

export function pexLaunchMiniProgram(page: string): void {
  void callPartnerHost({
    type: 'wechatAppJump',
    path: landingPage(page),
    id: config.miniProgramId,
    envIndex: config.appletENV,
  })
}
