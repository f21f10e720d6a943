import { type Query, getStorage, partnerStart } from '@/host'
import { assessToken } from '@/api/login'
import { config, isOwnHost } from '@/utils/config'
import { withQuery } from '@/utils/query'
import { getPlatform, isEmpty } from '@/utils/values'
import { webPageParams } from '@/utils/webPage'

/** An address that came unencoded from outside has lost its "?" to the address around it. */
function mend(src: string): string {
  return src.includes('?') ? src : src.replace('&', '?')
}

/** Anything else, such as a script, would run as a part of this app. */
function isWebAddress(src: string): boolean {
  try {
    return /^https?:$/.test(new URL(src).protocol)
  } catch {
    return false
  }
}

/** The address that the web-view page shows for its own query; empty when something is missing. */
export function webAddress(query: Query): string {
  const { pathPage, cId, orderId, programType } = query
  const isPdf = pathPage === 'pdfFile'
  const src = isPdf ? (getStorage('pdfUrl') ?? '') : mend(query.src ?? '')
  if (!isWebAddress(src)) return ''
  // Only the laboratory's own pages get the token and what was left for them.
  if (isPdf || !isOwnHost(src)) return src

  const app = { isAli: getPlatform(), isAppPay: 'appPay' }
  const uniApplet = partnerStart.value
  const token = getStorage('token')
  const params = webPageParams(pathPage)
  switch (pathPage) {
    case 'modelView':
    case 'mergePay':
    case 'payInfo':
    case 'confirmOrder':
      if (params) return withQuery(src, { ...app, ...params, token, uniApplet })
      break
    case 'push':
      return withQuery(src, { ...app, token, orderId, uniApplet, programType })
    case 'qrCode':
      return withQuery(src, { ...app, ...query, src: undefined, token: token ?? query.token, uniApplet })
    case 'pictureAnalysis':
      return withQuery(src, { ...app, ...params, token })
    case 'snapDesign':
      return isEmpty(params?.orderId) || isEmpty(params?.orderInfo) ? '' : withQuery(src, { ...params, token })
    case 'modelUpload':
      return isEmpty(params?.orderId) || isEmpty(params?.code) ? '' : withQuery(src, { ...params, token })
  }
  return withQuery(src, isEmpty(cId) ? { token } : { cId, isAli: app.isAli })
}

/** What the QR code of a treatment plan holds: the plan's id, a value without use here, and the order's id. */
export function readPlanCode(scene = ''): { programId: string; orderId: string } | undefined {
  const [programId, , orderId] = scene.split(',')
  return programId && orderId ? { programId, orderId } : undefined
}

export async function getQrCodeUrl(programId: string): Promise<string> {
  const { accessKey: key, token: t, schemeType } = (await assessToken({ programId })).data
  const viewer = { isAli: 'MP-WEIXIN', isAppPay: 'appPay', key, t, schemeType }
  return withQuery(config.modelViewUrl, { ...viewer, token: getStorage('token') })
}
