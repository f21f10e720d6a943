import type { CarrierAnswer, CarrierSignInOptions } from './carrierSignIn'
import type { PartnerEvent, PartnerPayload, ReferrerData } from './partner'
import type { PaymentProvider, PaymentResult } from './payment'
import type { MicrophoneState, PermissionAnswer } from './permissions'
import type { PushMessage } from './push'
import type { MiniProgram, ShareContent, ShareService } from './share'
import type { SystemInfo } from './system'

/**
 * What a native shell around the web app can take over. It sets `window.phoneShell` to an object with
 * any of these functions before the app starts; for the rest the browser's answer stands. Browser tests
 * put their stand-ins there too.
 */
export interface PhoneShell {
  systemInfo: () => Partial<SystemInfo>
  copyText: (text: string) => Promise<boolean>
  canCallPhone: () => boolean
  callPhone: (number: string) => void
  requestPermissions: (names: string[]) => Promise<PermissionAnswer>
  hasPermissions: (names: string[]) => Promise<boolean>
  microphoneState: () => Promise<MicrophoneState>
  openSystemSettings: () => void
  setAppBadge: (count: number) => void
  lockPortrait: () => void
  useLightStyle: () => void
  quitApp: () => void
  /** Returns whether the picture reached the album; a failure rejects with its message. */
  savePicture: (picture: Blob, name: string) => Promise<void>

  getPushClientId: () => Promise<string>
  onPushMessage: (handler: (message: PushMessage) => void) => void
  openCarrierSignIn: (options: CarrierSignInOptions) => Promise<CarrierAnswer>
  closeCarrierSignIn: () => void
  requestPayment: (provider: PaymentProvider, order: string) => Promise<PaymentResult>
  getShareServices: () => Promise<ShareService[]>
  share: (content: ShareContent) => Promise<boolean>
  openMiniProgram: (program: MiniProgram) => Promise<boolean>
  isAppInstalled: (app: { package: string; scheme?: string }) => Promise<boolean>

  callPartnerHost: (payload: PartnerPayload) => Promise<unknown>
  onPartnerEvent: (handler: (event: PartnerEvent) => void) => void
  getReferrerData: () => ReferrerData
  takeLaunchArguments: () => string
  openPartnerApp: () => Promise<string>

  openChat: (options: Record<string, unknown>) => void
  openLiveRoom: (room: Record<string, unknown>) => Promise<void>
  openReplay: (replay: { playbackUrl: string }) => void
}

declare global {
  interface Window {
    phoneShell?: Partial<PhoneShell>
  }
}

type AnyFunction = (...given: unknown[]) => unknown
type AsyncFunction = (...given: never[]) => Promise<unknown>

/** The shell's function of this name, or else the browser's answer; chosen anew at each call. */
export function facility<Name extends keyof PhoneShell>(name: Name, browser: PhoneShell[Name]): PhoneShell[Name] {
  const choose = (...given: unknown[]) => {
    const shell = window.phoneShell
    return ((shell?.[name] ?? browser) as AnyFunction).apply(shell, given)
  }
  return choose as PhoneShell[Name]
}

/** Longer, in ms, than a shell needs for what it knows by itself. */
const PATIENCE = 3000

type Question = { [Name in keyof PhoneShell]: PhoneShell[Name] extends AsyncFunction ? Name : never }[keyof PhoneShell]

/** What the shell knows without asking the user: where it fails or stays silent, the browser's answer stands. */
export function question<Name extends Question>(name: Name, browser: PhoneShell[Name]): PhoneShell[Name] {
  const ask = facility(name, browser) as AsyncFunction
  const answer = async (...given: never[]) => {
    try {
      return await Promise.race([ask(...given), new Promise((_, reject) => setTimeout(reject, PATIENCE))])
    } catch {
      return (browser as AsyncFunction)(...given)
    }
  }
  return answer as PhoneShell[Name]
}
