import type { PageNavigation } from '@/host'
import { newCheckIsPay } from '@/api/payInfo'
import { getStages } from '@/api/stage'
import { orderKind } from '@/domain/order/orderKinds'
import { DETAIL_URL, RESTART_URL } from '@/domain/order/orderRoutes'
import type { Id } from '@/utils/values'

/** Ways to pay whose outcome another app tells. */
const BY_PROVIDER = [0, 1, 5, 6]
/** Credit and balance are settled with their request. */
const AT_ONCE = [3, 4]

/** Opens the order that was paid for, in place of everything. */
export const confirmPayRedirectTo = (page: PageNavigation, orderId: Id, kind: unknown): Promise<void> =>
  page.reLaunch(orderKind(kind)?.backRoute ?? DETAIL_URL[2], { orderId, type: 'home' })

/** The stage that was paid for can be filled in. */
export async function enterNewStage(page: PageNavigation, orderId: Id): Promise<void> {
  const stageId = (await getStages({ orderId })).data?.at(-1)?.id
  if (stageId) await page.redirectTo(RESTART_URL, { orderId, stageId })
}

interface PaidRestart {
  orderId: Id
  orderPayId: Id
  payType?: number
}

/** After the payment of a restart: on to its wizard once it is paid, else to the order. */
export async function invisibleRestartRouter(
  page: PageNavigation,
  { orderId, orderPayId, payType = -1 }: PaidRestart,
): Promise<void> {
  const paid =
    AT_ONCE.includes(payType) ||
    (BY_PROVIDER.includes(payType) &&
      (await newCheckIsPay({ orderPayId }).then(
        ({ data }) => data === true,
        () => false,
      )))
  await (paid ? enterNewStage(page, orderId) : confirmPayRedirectTo(page, orderId, 'invisibleRestart'))
}
