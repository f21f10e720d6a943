import { appOrigin } from '@/host'

/**
 * Where everything outside the app lives. Hosts come from the environment files; paths are fixed here.
 * A key ending in `_tayuvon` is the same page on the web site of the laboratory's second brand.
 */
const env = import.meta.env

/** A setting that begins with "/" lies on the app's own origin. */
function host(name: string): string {
  const value = env[`VITE_${name}`] ?? ''
  return (value.startsWith('/') ? appOrigin() + value : value).replace(/([^#])\/$/, '$1')
}

function twin(name: string): string {
  return host(`${name}_TAYUVON`) || host(name)
}

const environment = env.VITE_ENVIRONMENT ?? 'production'
const webRoot = host('WEB_ROOT')
const webRootTwin = twin('WEB_ROOT')
const obsServer = host('OBS_SERVER')

export const config = {
  api: host('API'),
  pexApi: host('PEX_API'),
  pexAuth: host('PEX_WEB'),
  imgUrl: `${host('IMAGE_HOST')}/upload/`,
  /** The app's own pictures, at "/static/…" below it. */
  appletImg: appOrigin(),
  obsServer,
  videoServer: host('VIDEO_SERVER') || obsServer,
  MesImageUrl: `${host('MES_IMAGES')}/`,
  minioApiMes: host('MES_FILES'),
  mesQrCodeUrl: host('WARRANTY'),
  Warranty: host('WARRANTY'),
  pdfImg: `${webRoot}/web/viewer.html`,
  modelViewUrl: webRoot,
  modelViewUrl_tayuvon: webRootTwin,
  shareViewUrl: host('SHARE_ROOT'),
  shareViewUrl_tayuvon: twin('SHARE_ROOT'),
  fullCycleUrl: `${webRoot}/fullCycle/index`,
  balancePay: `${webRoot}/payment/balancePay`,
  quotaPay: `${webRoot}/payment/quota`,
  quotaPay_tayuvon: `${webRootTwin}/payment/quota`,
  fastPay: `${webRoot}/fastPayment`,
  fastPay_tayuvon: `${webRootTwin}/fastPayment`,
  payConfirmUrl: `${webRoot}/payment/confirmPay`,
  payConfirmUrl_tayuvon: `${webRootTwin}/payment/confirmPay`,
  payMethodUrl: `${webRoot}/payment/submitPay`,
  dentureWebGlUrl: host('DENTURE_VIEWER'),
  dentureWebGlUrl_tayuvon: twin('DENTURE_VIEWER'),
  bracketGuideWebGlUrl: `${host('BRACKET_VIEWER')}/bracketViewPhone`,
  bracketGuideWebGlUrl_tayuvon: `${twin('BRACKET_VIEWER')}/bracketViewPhone`,
  removeApplianceWebGlUrl: `${host('APPLIANCE_VIEWER')}/activePhone`,
  removeApplianceWebGlUrl_tayuvon: `${twin('APPLIANCE_VIEWER')}/activePhone`,
  childCorrectWebGlUrl: `${host('CHILD_VIEWER')}/childPhone`,
  childCorrectWebGlUrl_tayuvon: `${twin('CHILD_VIEWER')}/childPhone`,
  removeDentureWebGlUrl: `${host('REMOVE_DENTURE_VIEWER')}/phone`,
  removeDentureWebGlUrl_tayuvon: `${twin('REMOVE_DENTURE_VIEWER')}/phone`,
  pictureAnalysis: host('PICTURE_ANALYSIS'),
  snapDesignUrl: `${host('SNAP_DESIGN')}/accessory`,
  modelUploadUrl: `${webRoot}/modelUpload`,
  shareRootUrl: `${host('APP_ROOT')}/#`,
  Sharingurl: `${host('APP_ROOT')}/#/components/videoArticle`,
  kufuAPi: env.VITE_CHAT_KEY ?? '',
  chatService: host('CHAT_SERVICE'),
  appletENV: environment === 'production' ? 0 : 1,
  userAgreement: `${host('AGREEMENTS')}/useragreement.html`,
  privacyPolicy: `${host('AGREEMENTS')}/privacypolicy.html`,
  productAgreement: `${twin('AGREEMENTS')}/productPrivacypolicy.html`,
  smsSignKey: env.VITE_SMS_SIGN_KEY ?? '',
  pexPackage: env.VITE_PEX_PACKAGE ?? '',
  pexScheme: env.VITE_PEX_SCHEME ?? '',
  /** WeChat's id of the laboratory's mini program. */
  miniProgramId: env.VITE_MINI_PROGRAM ?? '',
  /** Where invoices written by an invoice service begin, and where the laboratory keeps the same files. */
  invoiceServices: (env.VITE_INVOICE_SERVICES ?? '').split(',').filter(Boolean),
  invoiceFiles: env.VITE_INVOICE_FILES ?? '',
  /** Development only: the page that stands in for the payment apps. */
  cashier: host('CASHIER'),
}

/** Hosts of others, and stores of files that any clinic may have put there. */
const NO_WEB_PAGES = [
  ...['pexApi', 'pexAuth', 'chatService'],
  ...['imgUrl', 'obsServer', 'videoServer', 'MesImageUrl', 'minioApiMes', 'invoiceFiles'],
]

/** Web pages of the laboratory: only these may have the sign-in token and answer with messages. */
const trusted = new Set(
  Object.entries(config)
    .filter(([key, value]) => typeof value === 'string' && /^https?:/.test(value) && !NO_WEB_PAGES.includes(key))
    .map(([, value]) => new URL(value as string).origin),
)

export function isOwnHost(address: string): boolean {
  try {
    return trusted.has(new URL(address).origin)
  } catch {
    return false
  }
}
