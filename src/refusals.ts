import { getCurrentPages, isSending, isTabPage, navigateTo, redirectTo, setStorage, showModal } from '@/host'
import type { Answer, Asked } from '@/api/requst'
import { openOrder } from '@/domain/order/openOrder'
import { endSignIn } from '@/utils/session'
import type { Id } from '@/utils/values'
import { pages } from './pages'

interface PartnerAccount {
  pexId: string
  phone: string
  /** The partner platform's, which proves the account. */
  token: string
}

declare module '@/host/storage' {
  interface StorageKeys {
    /** Of the partner account that no account of ours is linked to yet. */
    pexLoginData: PartnerAccount
  }
}

const ORDER_EXISTS = 60012
const NOT_LINKED = 40013
const NOT_SIGNED_IN = 'token 不能为空'
const NOT_CERTIFIED = '您的账号未认证，请认证后重试！'

const ACCOUNT = 'pages/account/account'

/**
 * A page that is refused while it loads gives way, or "back" would lead to the same refusal. One from which something
 * was sent stays below, with what was typed.
 */
async function leadTo(address: string, askedBy?: string): Promise<void> {
  const page = getCurrentPages().at(-1)
  if (`/${page?.route}` === address) return
  const givesWay = page?.fullPath === askedBy && !isSending() && !isTabPage(page?.route ?? '')
  await (givesWay ? redirectTo(address) : navigateTo(address))
}

async function offerOrder({ message, extra }: Answer): Promise<void> {
  const confirmed = await showModal({ title: '提示', content: message, cancelText: null, confirmText: '前往详情' })
  if (confirmed) await openOrder({ navigateTo }, extra as { orderId: Id; orderType: number }, 'home')
}

/** Leads to where a refusal is settled; returns whether that says all. */
export function settleRefusal(refusal: Answer, { token, page }: Asked): boolean {
  const { code, message, msg, data } = refusal
  if (code === ORDER_EXISTS) {
    void offerOrder(refusal)
    return true
  }
  if (message === NOT_SIGNED_IN) {
    // Where anybody may look around, he stays.
    const { open, tab } = pages[getCurrentPages().at(-1)?.route ?? ''] ?? {}
    if (!open && !tab) void endSignIn(token)
    return true
  }
  if ((message || msg) === NOT_CERTIFIED && getCurrentPages().at(-1)?.route !== ACCOUNT) {
    void leadTo('/components/myclinic/myclinic', page)
    return true
  }
  if (code === NOT_LINKED) {
    setStorage('pexLoginData', { ...(data as Omit<PartnerAccount, 'token'>), token })
    void leadTo('/login/pexLogin/pexLogin', page)
  }
  return false
}
