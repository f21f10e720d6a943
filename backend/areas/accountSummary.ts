import type { AccountSummary } from '@/api/home'
import { toYuan } from '@/utils/money'
import { defineArea } from '../area'
import { held } from '../purse'
import { draftSheet } from '../sheets'
import { findCases } from './cases'
import { couponOf, isUsable } from './coupons'
import { spent } from './vipRights'

export const accountSummary = defineArea({
  handlers: {
    'POST /tayuline-api/home/my': (ask): AccountSummary => {
      const { backend, state, clinic } = ask
      const { clinicId, quota } = clinic
      const balance = (tayuvon: boolean) => toYuan(held(backend, clinicId, 'balance', tayuvon))
      const available = held(backend, clinicId, 'quota', quota.tayuvon)
      const free = state.clinicCoupons.filter(({ id }) => {
        const coupon = couponOf(state, clinicId, id)
        return coupon && isUsable(backend, coupon, draftSheet({}), Number(coupon.suitType.split(',')[0]), coupon.from)
      })
      return {
        balanceAmount: balance(false),
        balanceAmountTayuvon: balance(true),
        availableAmount: toYuan(available),
        usedAmount: toYuan(quota.total - available),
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
