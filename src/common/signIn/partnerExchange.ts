import { accountOf, pexResetTayue } from '@/api/login'
import type { SignedIn } from '@/utils/session'

/** Exchanges a token of the partner platform for a sign-in of our own. */
export async function exchangePartnerToken(pexToken: string): Promise<SignedIn> {
  const { data, extra } = await pexResetTayue(pexToken)
  const info = typeof data === 'string' ? { ...extra, token: data } : data
  // The answer names only the clinic; what lies on this phone belongs to an account too.
  const currentUserId = info.currentUserId ?? (await accountOf(info.token)).data.userId
  return { ...info, currentUserId, pexToken }
}
