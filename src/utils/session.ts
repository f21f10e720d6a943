import {
  type LaunchOptions,
  type OpenPage,
  buildAddress,
  emitEvent,
  forgetFiles,
  getCurrentPages,
  getStorage,
  isTabPage,
  parseAddress,
  partnerStart,
  // eslint-disable-next-line @typescript-eslint/no-restricted-imports -- whoever finds the sign-in expired, the app as a whole leads on
  reLaunch,
  removeStorage,
  setStorage,
  storageKeys,
  takeLaunchArguments,
} from '@/host'
import { sharedKeys } from '@/storageKeys'
import { globalData } from './appData'

declare module '@/host/storage' {
  interface StorageKeys {
    token: string
    /** These three tell of the last sign-in too, as long as nobody has signed out. */
    companyId: string
    clinicId: string
    currentUserId: string
    /** The partner platform's token that the sign-in was exchanged for. */
    pexToken: string
    /** The partner's token with which this browser tab had been started when somebody signed in last. */
    enteredWith: string
    /** For whom this browser tab holds its hand-overs, as `whoIsSignedIn` tells it. */
    tabOwner: string
    /**
     * The page to open after signing in; `who`, where only that account and clinic shall get it. Above it opens
     * `notice`: what a notice has told of meanwhile, or where the sign-in has expired above what was being typed.
     */
    redirect: LaunchOptions & { who?: string; notice?: string }
    /** Arrangement of the home tab, kept for the next account. */
    individualization: unknown
  }
}

/*
 * Who works here. An expired sign-in takes only the token: everything else waits for the same account and clinic,
 * what was typed and not saved included. It goes when the user signs out or when somebody else signs in.
 */

export interface SignedIn {
  token: string
  companyId?: string
  clinicId?: string
  currentUserId?: string
  pexToken?: string
}

export const SIGN_IN = 'login/login/login'

/** The one event at which everything in memory that belongs to an account is forgotten. */
export const SIGNED_OUT = 'signedOut'

/** They belong to the browser tab, whoever works in it. */
const OF_TAB = ['redirect', 'enteredWith']

const KEPT = ['individualization', 'pexToken', 'denturesProductShowType', 'tries', ...OF_TAB]

/** The partner's app that carries this one has left these for the sign-in that follows. */
const PARTNER_START = ['isPexStart', 'globalToken', 'openPath']

/** Another browser tab may find the sign-in expired and take the token away; this one hears it from the back-end. */
let lastToken = ''

export function currentToken(): string {
  return (lastToken = getStorage('token') ?? lastToken)
}

const nameOf = ({ currentUserId, clinicId }: Partial<SignedIn>) =>
  currentUserId ? `${currentUserId} ${clinicId ?? ''}` : undefined

/** Account and clinic of the sign-in that holds or that has expired; nothing once the user has signed out. */
export function whoIsSignedIn(): string | undefined {
  return nameOf({ currentUserId: getStorage('currentUserId'), clinicId: getStorage('clinicId') })
}

/** A link may sign in only where nobody is: whose sign-in has expired comes back to what he has typed. */
export const mayLinkSignIn = () => !getStorage('token') && whoIsSignedIn() === undefined

/** Returns a test that turns false when the account or clinic has changed, so that late answers can be dropped. */
export function sameSession(): () => boolean {
  const who = whoIsSignedIn()
  return () => currentToken() !== '' && whoIsSignedIn() === who
}

function forget(kept: string[]): void {
  lastToken = ''
  forgetFiles()
  for (const key of storageKeys()) if (!kept.includes(key) && key !== 'token') removeStorage(key)
  // Other tabs listen for the token, and then look at the rest.
  removeStorage('token')
  emitEvent(SIGNED_OUT)
}

export const forgetAccount = () => forget(KEPT)

export function storeSignIn(info: SignedIn): void {
  const last = whoIsSignedIn()
  if (last && last !== nameOf(info)) forget([...KEPT, ...PARTNER_START])
  // An id that the answer lacks is removed: it would be that of another account.
  setStorage('companyId', info.companyId)
  setStorage('clinicId', info.clinicId)
  setStorage('currentUserId', info.currentUserId)
  setStorage('pexToken', info.pexToken)
  setStorage('enteredWith', globalData.token)
  setStorage('tabOwner', whoIsSignedIn())
  setStorage('token', info.token)
  // A token that the partner's app handed over meanwhile must not sign in once more.
  takeLaunchArguments()
}

/** The partner's app carries this one, and nobody has signed in since it has started it. */
export const awaitsPartner = (): boolean =>
  partnerStart.value && (!getStorage('token') || getStorage('enteredWith') !== globalData.token)

/** A form lies open there. Pages below would not open again by themselves, and the next new case forgets what they hold. */
function holdsTyped({ route }: { route: string }): boolean {
  const kept = Object.entries(getStorage('kept') ?? {}).filter(([, entry]) => entry?.value !== undefined)
  return !isTabPage(route) && kept.some(([key]) => parseAddress(key.split(' ')[0]).route === route)
}

/** What the user was filling in when he opened the page on top. */
function formBelow(pages: OpenPage[]): OpenPage | undefined {
  const between = pages.findLastIndex((page) => page.between)
  // A case below its payment has been sent.
  if (between < 1 && pages.at(-1)!.route.startsWith('components/confirmOrder/')) return undefined
  return pages.slice(0, between > 0 ? between : -1).findLast(holdsTyped)
}

/** The open pages. One on top that was asked for an answer is none: nobody would wait. A form goes on by itself. */
function pagesToReturnTo(): OpenPage[] {
  const pages = getCurrentPages()
  const top = pages.at(-1)
  return top?.isAsked && !holdsTyped(top) ? pages.slice(0, -1) : pages
}

/** Notes for the sign-in that follows where the user was, and what he was typing there. */
function noteWhereToReturn(pages: OpenPage[]): void {
  const page = pages.at(-1)
  const { path = '', query: opened } = getStorage('redirect') ?? {}
  // What the app was opened for, and nobody has seen yet, is for whoever signs in.
  if (!page || page.fullPath === buildAddress(path, opened)) return
  const begun = formBelow(pages)
  const { route, query } = begun ?? page
  setStorage('redirect', { path: route, query, who: whoIsSignedIn(), notice: begun && page.fullPath })
}

/** The back-end does not know this token any more. */
export async function endSignIn(token: string): Promise<void> {
  // A late answer to an old token must not end the sign-in that has followed.
  if (currentToken() !== token) return
  const pages = pagesToReturnTo()
  const route = pages.at(-1)?.route
  // What is being typed there stays.
  if (!token && route?.startsWith('login/')) return
  lastToken = ''
  removeStorage('token')
  takeLaunchArguments()
  // Whoever signs in already goes on with it.
  if (route === SIGN_IN) return emitEvent(SIGNED_OUT)
  noteWhereToReturn(pages)
  try {
    await reLaunch(SIGN_IN)
  } catch (error) {
    // The user is still where the sign-in expired; the next request leads on again.
    lastToken = token
    throw error
  }
  // Last, since pages keep what they hold in the stores as they close.
  emitEvent(SIGNED_OUT)
}

/** Whether this tab's hand-overs are those of whoever has signed in, here or in another tab. */
export const isOwnTab = () => getStorage('tabOwner') === whoIsSignedIn()

/** A browser may bring a tab back long after somebody else has signed in. */
export function claimTab(): void {
  if (isOwnTab()) return
  for (const key of storageKeys()) if (![...sharedKeys, ...OF_TAB].includes(key)) removeStorage(key)
  setStorage('tabOwner', whoIsSignedIn())
}
