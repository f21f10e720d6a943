import type { PageNavigation } from '@/host'
import { apiqrcodeActionty } from '@/api/login'
import { isAccepted } from '@/common/signIn/partnerAnswer'
import { globalData } from '@/utils/appData'
import { config } from '@/utils/config'
import { mayLinkSignIn } from '@/utils/session'
import { openWebPage } from '@/utils/webPage'

/** What the partner platform hears of a sign-in code. */
export enum Decision {
  Scanned = 1,
  Cancelled = 2,
  Confirmed = 3,
}

/** Leads on from a scanned text: a link into the app, a computer's sign-in code, or any other text. */
export async function timeImge(page: PageNavigation, text: string): Promise<void> {
  if (text.startsWith(config.shareRootUrl)) return openLink(page, text)
  const connectId = connectIdOf(text)
  if (!connectId) return show(page, '/login/login/isplay', text)
  const answer = await apiqrcodeActionty({ status: Decision.Scanned, platform: 9, connectId })
  if (isAccepted(answer) && page.isShown()) await show(page, '/login/login/scan', connectId)
}

function show(page: PageNavigation, address: string, scanData: string): Promise<void> {
  globalData.scanData = scanData
  return page.openPage(address)
}

function openLink(page: PageNavigation, text: string): Promise<void> {
  const link = mayLinkSignIn() ? text : withoutToken(text)
  if (/APP_PLUS|makeCoupon/.test(link))
    return page.openPage(link.slice(config.shareRootUrl.length), undefined, 'redirect')
  return openWebPage(page, link, { back: 'pages/home/home' })
}

/** A link must not change who is signed in. */
function withoutToken(link: string): string {
  return link.replace(/([?&])(token=[^&]*(&|$))+/g, '$1').replace(/[?&]$/, '')
}

/** Taken as it stands, without decoding. */
function connectIdOf(text: string): string | undefined {
  if (!text.includes('?')) return
  return text
    .slice(text.indexOf('?') + 1)
    .split('&')
    .find((pair) => pair.startsWith('connectId='))
    ?.slice('connectId='.length)
}
