import { PRODUCTS } from '@/domain/products'
import { toYuan } from '@/utils/money'
import { defineArea, reply } from '../area'
import { type Clinic, type Member, clinicsOf, memberOf, newMember, payRights } from '../core/clinics'
import { held } from '../core/purse'

export const clinics = defineArea({
  seed({ state, clock, newId }) {
    const licenceExpDate = `${Number(clock.date().slice(0, 4)) + 3}1231`
    const clinic = (clinicId: string, clinicName: string, quota = 0): Clinic => ({
      clinicId,
      companyId: `company-${clinicId}`,
      clinicName,
      licenceExpDate,
      certified: true,
      quota: { total: quota, tayuvon: false },
    })
    const member = (userId: string, clinicId: string): Member => {
      const { employeeName, phone } = state.accounts.find((account) => account.userId === userId)!
      return {
        ...newMember(newId(), userId, clinicId),
        name: employeeName,
        phone,
        admin: true,
        balancePay: 1,
        quotaPay: 1,
        status: 1,
      }
    }
    const withoutPaying = { admin: false, balancePay: 0, quotaPay: 0 }
    return {
      clinics: [
        clinic('c1', '甲门诊'),
        clinic('c2', '乙门诊'),
        clinic('c3', '丙门诊', 2_000_000),
        clinic('c4', '丁门诊', 2_000_000),
        clinic('c5', '戊门诊'),
        clinic('c6', '己门诊'),
      ],
      members: [
        ...[member('u1', 'c1'), member('u1', 'c2'), member('u2', 'c3')],
        ...[member('u4', 'c4'), member('u4', 'c5'), member('u4', 'c6')],
        { ...member('u5', 'c4'), ...withoutPaying },
      ],
      orderTypes: {
        names: Object.entries(PRODUCTS).map(([code, { name }]) => ({ code: Number(code), name })),
        quickOrder: true,
        remindTypes: [],
      },
    }
  },

  handlers: {
    'POST /tenant-api/v1/switch-clinic': ({ backend, account }) =>
      clinicsOf(backend, account.userId).map(({ clinicId, companyId, clinicName, licenceExpDate }) => ({
        clinicId,
        companyId,
        clinicName,
        licenceExpDate,
      })),

    'POST /tenant-api/account/info': ({ backend, state, account, token }) => {
      const { password: _, ...shown } = account
      const signIn = state.signIns.get(token)
      const member = signIn && memberOf(backend, signIn)
      const certified = clinicsOf(backend, account.userId).some((clinic) => clinic.certified)
      return {
        ...shown,
        admin: member?.admin ?? false,
        ...payRights(member),
        userAuth: certified ? 1 : -1,
      }
    },

    'POST /tenant-api/account/tayuProtocolConfirm': ({ account }) => {
      account.tayuProtocolConfirm = true
      return null
    },

    'GET /tayuline-api/order/open/order/name': ({ state: { orderTypes } }) =>
      reply(orderTypes.names, { quickOrder: orderTypes.quickOrder, remindTypes: orderTypes.remindTypes }),

    'POST /tayuline-api/clinic/getClinicQuota': ({ backend, clinic: { clinicId, quota } }) => {
      const available = held(backend, clinicId, 'quota', quota.tayuvon)
      return reply(
        {
          totalAmount: toYuan(quota.total),
          usedAmount: toYuan(quota.total - available),
          availableAmount: toYuan(available),
        },
        { tayuvon: quota.tayuvon },
      )
    },
  },
})
