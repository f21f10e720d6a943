import { watch } from 'vue'
import {
  type LaunchOptions,
  type PushMessage,
  getCurrentPages,
  getReferrerData,
  getStorage,
  lockPortrait,
  onEvent,
  onPushMessage,
  openPage,
  removeStorage,
  restartPhone,
  setAppBadge,
  setStorage,
  getSystemInfo,
  useLightStyle,
} from '@/host'
import { settleRefusals } from '@/api/requst'
import { openAfterSignIn } from '@/common/signIn/finishSignIn'
import { nativeEventMsg } from '@/common/webReturn/partnerEvents'
import { useRootStore } from '@/store/root'
import { useUserStore } from '@/store/user'
import { globalData } from '@/utils/appData'
import { SIGN_IN, claimTab, isOwnTab, mayLinkSignIn } from '@/utils/session'
import { isEmpty } from '@/utils/values'
import { WEB_VIEW_LEFT } from '@/utils/webPage'
import { saveClientid } from './api/pushBinding'
import { pages } from './pages'
import { settleRefusal } from './refusals'

declare module '@/host/storage' {
  interface StorageKeys {
    isPexStart: boolean
    /** The partner's token. */
    globalToken: string
    /** The page that the partner's app asks for. */
    openPath: string
  }
}

/** A reload of a sign-in page, or of an agreement that it shows, must not forget the page that the user came for. */
function isOnTheWayIn({ path, query }: LaunchOptions): boolean {
  return path.startsWith('login/') || query.type === 'login'
}

/** A printed coupon code may carry a sign-in for whoever has none; its page takes it. */
const carriesSignIn = ({ path, query }: LaunchOptions) => path === 'components/makeCoupon' && Boolean(query.token)

/** What opens after a sign-in needs no other one. */
function withoutSignIn(options: LaunchOptions): LaunchOptions {
  if (!carriesSignIn(options)) return options
  const query = { ...options.query }
  delete query.token
  return { ...options, query }
}

/** Decides once per start who is signed in; returns the sign-in page where the opened page needs it. */
export function launch(options: LaunchOptions): string | undefined {
  settleRefusals(settleRefusal)
  removeStorage('tabbar')
  claimTab()
  if (!isOnTheWayIn(options)) setStorage('redirect', withoutSignIn(options))
  if (options.path !== 'components/webview/index') return start(options)
  // A web page may be looked at by anyone; the app starts when the user goes on into it.
  const stop = onEvent(WEB_VIEW_LEFT, () => {
    stop()
    start(options)
  })
}

function start(options: LaunchOptions): string | undefined {
  lockPortrait()
  useLightStyle()
  const root = useRootStore()
  const referrer = getReferrerData()
  const storedStart = getStorage('isPexStart')
  if (storedStart) root.PEX_START_CHANGE(storedStart)
  const partnerToken = referrer.token || (storedStart && getStorage('globalToken')) || ''
  if (partnerToken) return startFromPartner(partnerToken, referrer.path)

  void saveClientid()
  onPushMessage(handlePushClick)
  watch(
    () => getCurrentPages().at(-1)?.route,
    () => void useUserStore().recover(),
  )
  const token = getStorage('token')
  if (token) {
    clearBadge()
    // The sign-in holds, so the page is open; who signs in later comes for another one.
    void useUserStore()
      .getSwitchClinic()
      .then(() => getStorage('token') && removeStorage('redirect'))
  }
  const signsInByLink = carriesSignIn(options) && mayLinkSignIn()
  if (!token && !pages[options.path]?.open && !signsInByLink) return SIGN_IN
}

/** The partner's app carries this one: its token is exchanged for ours by the home tab. */
function startFromPartner(partnerToken: string, openPath: string | undefined): undefined {
  useRootStore().PEX_START_CHANGE(true)
  nativeEventMsg()
  setStorage('isPexStart', true)
  setStorage('globalToken', partnerToken)
  if (partnerToken !== getStorage('pexToken')) removeStorage('token')
  removeStorage('pexToken')
  removeStorage('homeData')
  setStorage('openPath', openPath)
  globalData.token = partnerToken
}

/** Another browser tab has signed in or out, or has found the sign-in expired. */
export function followOtherTab(): void {
  const visitor = getStorage('tabOwner') === undefined
  // What was begun here must not go out in the name of another account or clinic.
  if (!visitor && !isOwnTab()) {
    restartPhone()
    // The start takes away what the closing pages still write.
    return setStorage('tabOwner', '')
  }
  claimTab()
  const waiting = visitor || getCurrentPages().some(({ route }) => route === SIGN_IN)
  if (waiting && getStorage('token')) void openAfterSignIn()
}

export function handlePushClick(message: PushMessage): void {
  clearBadge()
  const { type, path } = message.data?.payload ?? {}
  if (message.type !== 'click' || type !== 1 || isEmpty(path)) return
  // The back-end still names some pages by where they lay before.
  void openPage(
    path
      .replace(/^\/?invisiblePages/, '/order/invisiblePages')
      .replace(/^\/?order\/baseEmployee/, '/components/baseEmployee'),
  )
}

function clearBadge(): void {
  setAppBadge(getSystemInfo().osName === 'ios' ? 0 : -1)
}
