export { lockPortrait, quitApp, setAppBadge, useLightStyle } from './appFrame'
export { readBarcode, scanBarcodes } from './barcode'
export { closeCarrierSignIn, openCarrierSignIn, type CarrierAnswer, type CarrierSignInOptions } from './carrierSignIn'
export { copyText } from './clipboard'
export {
  callPartnerHost,
  getReferrerData,
  onPartnerEvent,
  openPartnerApp,
  partnerStart,
  takeLaunchArguments,
  type PartnerEvent,
  type PartnerPayload,
  type ReferrerData,
} from './partner'
export { requestPayment, setCashier, type PaymentProvider, type PaymentResult } from './payment'
export { openPayForm } from './payForm'
export {
  hasPermissions,
  microphoneState,
  openSystemSettings,
  requestPermissions,
  type MicrophoneState,
  type PermissionAnswer,
} from './permissions'
export { callPhone, canCallPhone } from './phoneCall'
export { openChat, openLiveRoom, openReplay } from './plugins'
export { getPushClientId, onPushMessage, type PushMessage } from './push'
export {
  getShareServices,
  isAppInstalled,
  openMiniProgram,
  share,
  type MiniProgram,
  type ShareContent,
  type ShareService,
} from './share'
export type { PhoneShell } from './shell'
export { getSystemInfo, type SystemInfo } from './system'
