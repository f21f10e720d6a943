import { type PageNavigation, type Query, parseAddress, partnerStart } from '@/host'
import { PRODUCT, PRODUCTS } from '@/domain/products'
import { config } from '@/utils/config'
import { pexWebviewPay } from '@/utils/pexWebviewPay'
import { openWebPage } from '@/utils/webPage'

const RECHARGE = 'components/clinicData/recharge'

/** The back-end still names some pages by where they lay before. */
function currentAddress(link: string): string {
  const product = Object.values(PRODUCTS).find(({ wizard }) => link === wizard.replace(/^\/createB?/, '/order'))
  return product?.wizard ?? link.replace('/order/videoArticle/', '/components/videoArticle/')
}

/** Follows a banner's link: a web page, any page of the app, or a new case. */
export async function openBanner(
  page: PageNavigation,
  url: string | undefined,
  startCase: (kind: { orderType: number }, query: Query) => Promise<void>,
): Promise<void> {
  const link = currentAddress(url?.trim() ?? '')
  if (!link) return
  if (/^https?:/i.test(link)) return openWebPage(page, link, { back: '/pages/home/home' })
  const { route, query } = parseAddress(link)
  if (route === RECHARGE && partnerStart.value) {
    return pexWebviewPay(config.balancePay, '', {}, 'components/clinicData/balanceData')
  }
  const orderType = Object.values(PRODUCT).find((type) => PRODUCTS[type].wizard === `/${route}`)
  await (orderType ? startCase({ orderType }, query) : page.openPage(link))
}
