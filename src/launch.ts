import { until } from '@vueuse/core'
import { watch } from 'vue'
import {
  type LaunchOptions,
  type PushMessage,
  buildAddress,
  getCurrentPages,
  getReferrerData,
  getStorage,
  lockPortrait,
  onEvent,
  onPushMessage,
  parseAddress,
  reLaunch,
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
import { openNotice, presentAddress } from '@/utils/fromOutside'
import { SIGN_IN, awaitsPartner, claimTab, isOwnTab, mayLinkSignIn, whoIsSignedIn } from '@/utils/session'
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

const WEB_VIEW = 'components/webview/index'
/** Where the partner's app lands. */
const LANDING = 'pages/home/reloadPage'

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

/** Decides once per start who is signed in; returns the page that signs in where the opened page needs it. */
export function launch(options: LaunchOptions): string | undefined {
  settleRefusals(settleRefusal)
  removeStorage('tabbar')
  claimTab()
  if (!isOnTheWayIn(options)) setStorage('redirect', withoutSignIn(options))
  if (options.path !== WEB_VIEW) return start(options)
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
  if (partnerToken) {
    startFromPartner(partnerToken, referrer.path, options)
  } else {
    void saveClientid()
    onPushMessage((message) => void handlePushClick(message))
  }
  watch(
    () => getCurrentPages().at(-1)?.route,
    () => void useUserStore().recover(),
  )
  if (awaitsPartner()) return isEntrance(options) ? undefined : LANDING

  const token = getStorage('token')
  if (token) {
    if (!partnerToken) clearBadge()
    // The sign-in holds, so the page is open; who signs in later comes for another one.
    void useUserStore()
      .getSwitchClinic()
      .then(() => getStorage('token') && removeStorage('redirect'))
  }
  const signsInByLink = carriesSignIn(options) && mayLinkSignIn()
  if (!token && !pages[options.path]?.open && !signsInByLink) return SIGN_IN
}

/** Under the partner's app these open while nobody has signed in. */
function isEntrance(options: LaunchOptions): boolean {
  return [LANDING, WEB_VIEW].includes(options.path) || isOnTheWayIn(options) || Boolean(pages[options.path]?.open)
}

/** The partner's app carries this one: the home tab and the landing page exchange its token for a sign-in of ours. */
function startFromPartner(partnerToken: string, openPath: string | undefined, options: LaunchOptions): void {
  useRootStore().PEX_START_CHANGE(true)
  nativeEventMsg()
  setStorage('isPexStart', true)
  setStorage('globalToken', partnerToken)
  // Some ask for it by the address that they open.
  setStorage('openPath', openPath || (isEntrance(options) ? undefined : buildAddress(options.path, options.query)))
  globalData.token = partnerToken
  // A phone that runs out of memory loads the page again: whoever has signed in since the start stays.
  if (partnerToken !== getStorage('enteredWith')) {
    removeStorage('homeData')
    if (partnerToken !== getStorage('pexToken')) removeStorage('token')
  } else if (!isEntrance(options)) {
    // There he goes on, also if he has to sign in again.
    setStorage('redirect', { ...withoutSignIn(options), who: whoIsSignedIn() })
  }
}

/** Another browser tab has signed in or out, or has found the sign-in expired. */
export function followOtherTab(): void {
  const visitor = getStorage('tabOwner') === undefined
  // What was begun here must not go out in the name of another account or clinic.
  if (!visitor && !isOwnTab()) {
    const enteredWith = getStorage('enteredWith')
    restartPhone()
    setStorage('enteredWith', enteredWith)
    // The start takes away what the closing pages still write.
    return setStorage('tabOwner', '')
  }
  claimTab()
  const waiting = visitor || getCurrentPages().some(({ route }) => route === SIGN_IN)
  if (waiting && getStorage('token')) void openAfterSignIn()
}

export async function handlePushClick(message: PushMessage): Promise<void> {
  clearBadge()
  const { type, path } = message.data?.payload ?? {}
  if (message.type !== 'click' || type !== 1 || isEmpty(path)) return
  // A notice that has started the app comes before the first page, which closes whatever is open.
  await until(() => getCurrentPages().length).not.toBe(0)
  const mayOpen = () => Boolean(getStorage('token') || pages[parseAddress(presentAddress(path)).route]?.open)
  if (mayOpen()) {
    try {
      return await openNotice(path)
    } catch (error) {
      // The sign-in may have turned out to have expired meanwhile.
      if (mayOpen()) throw error
    }
  }
  setStorage('redirect', { path: '', query: {}, ...getStorage('redirect'), notice: path })
  if (!getCurrentPages().at(-1)?.route.startsWith('login/')) await reLaunch(SIGN_IN)
}

function clearBadge(): void {
  setAppBadge(getSystemInfo().osName === 'ios' ? 0 : -1)
}
