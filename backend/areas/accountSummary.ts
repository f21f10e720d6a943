import type { AccountSummary } from '@/api/home'
import { toYuan } from '@/utils/money'
import { defineArea } from '../area'
import { memberOf, payRights } from '../core/clinics'
import { couponOf, isUsable } from '../core/coupons'
import { held } from '../core/purse'
import { draftSheet } from '../core/sheets'
import { spent } from '../core/vipRights'
import { findCases } from './cases'

export const accountSummary = defineArea({
  handlers: {
    'POST /tayuline-api/home/my': (ask): AccountSummary => {
      const { backend, state, account, clinic } = ask
      const { clinicId, quota } = clinic
      const { balancePay, quotaPay } = payRights(memberOf(backend, { userId: account.userId, clinicId }))
      const balance = (tayuvon: boolean) => toYuan(held(backend, clinicId, 'balance', tayuvon))
      const available = held(backend, clinicId, 'quota', quota.tayuvon)
      const free = state.clinicCoupons.filter(({ id }) => {
        const coupon = couponOf(state, clinicId, id)
        return coupon && isUsable(backend, coupon, draftSheet({}), Number(coupon.suitType.split(',')[0]), coupon.from)
      })
      return {
        ...(balancePay && { balanceAmount: balance(false), balanceAmountTayuvon: balance(true) }),
        ...(quotaPay && { availableAmount: toYuan(available), usedAmount: toYuan(quota.total - available) }),
        totalConsume: toYuan(spent(state, clinicId)),
        orderCount: findCases(ask).length,
        memberCount: state.members.filter((member) => member.clinicId === clinicId && member.status === 1).length,
        integration: held(backend, clinicId, 'points'),
        integrationTayuvon: held(backend, clinicId, 'points', true),
        couponNum: free.length,
      }
    },
  },
})
