import type { VipRights as ShownRights } from '@/api/clinic'
import { toYuan } from '@/utils/money'
import { REQUEST_CODE60011 } from '@/utils/resultCodes'
import { DATE } from '@/utils/time/formats'
import { labTime } from '@/utils/time/labTime'
import { type Backend, defineArea, refuse } from '../area'
import { levelOf, spent } from '../core/vipRights'

declare module '../area' {
  interface State {
    /** When the dedicated service line is open, "HH:mm". */
    vipHours: { serviceStartTime: string; serviceEndTime: string }
    /** What clinics have left when nobody took their call. */
    vipMessages: { clinicName: string; phone: string; message: string }[]
  }
}

function rightsOf(backend: Backend, clinicId: string): ShownRights {
  const { state, clock } = backend
  const month = labTime(clock.date()).startOf('month')
  const startDate = month.subtract(2, 'month').format(DATE)
  const { levelName: _, ...left } = state.vipRights[clinicId] ?? { urgentProgram: 0, urgentProduce: 0 }
  return {
    ...left,
    ...state.vipHours,
    startDate,
    endDate: month.endOf('month').format(DATE),
    paidAmount: toYuan(spent(state, clinicId, startDate)),
    clinicVipSettingList: state.vipLevels,
    clinicVip: levelOf(backend, clinicId),
  }
}

export const vipRights = defineArea({
  seed() {
    const colours = { faceTitleColor: '#FFFFFF', faceFontColor: '#CFDCCD' }
    const vipService = '00000000001'
    return {
      vipRights: {
        c1: { urgentProgram: 5, urgentProduce: 0 },
        c3: { urgentProgram: 2, urgentProduce: 0 },
        c4: { urgentProgram: 3, urgentProduce: 3, levelName: '金卡会员' },
      },
      vipLevels: [
        { ...colours, levelName: '普通会员', threshold: 0, integrationTimes: 1 },
        { ...colours, levelName: '银卡会员', threshold: 5000, integrationTimes: 1.5, urgentProgram: 1 },
        {
          ...{ ...colours, levelName: '金卡会员', threshold: 20_000, vipService },
          ...{ integrationTimes: 2, urgentProgram: 3, urgentProduce: 3, couponName: '满500减50' },
        },
        {
          ...{ ...colours, levelName: '铂金会员', threshold: 50_000, vipService },
          ...{ integrationTimes: 3, urgentProgram: 6, urgentProduce: 6, couponName: '满2000减200' },
          ...{ mcouponName: '满1000减100', pelidorVip: '90', rebate: 0.05 },
        },
      ],
      vipHours: { serviceStartTime: '09:00', serviceEndTime: '20:00' },
      vipMessages: [],
    }
  },

  handlers: {
    'GET /tayuline-api/clinic/vip/rights': ({ backend, state, account, clinic }) => ({
      ...rightsOf(backend, clinic.clinicId),
      isPexUser: state.partnerAccounts.some(({ userId }) => userId === account.userId),
    }),

    'GET /tayuline-api/clinic/vip/service': ({ backend, state, clinic }) => {
      const { serviceStartTime, serviceEndTime } = state.vipHours
      const time = backend.clock.text().slice(11, 16)
      const { clinicVip } = rightsOf(backend, clinic.clinicId)
      if (!clinicVip?.vipService || time < serviceStartTime || time >= serviceEndTime)
        refuse('专属客服暂时无法接听，请留言', REQUEST_CODE60011)
      return clinicVip.vipService
    },

    'POST /tayuline-api/clinic/vip/message': ({ state, account, clinic, query }) => {
      if (!query.message) refuse('请输入留言内容')
      state.vipMessages.push({ clinicName: clinic.clinicName, phone: account.phone, message: query.message })
      return null
    },
  },

  desk: ({ state }) =>
    state.vipMessages.map(({ clinicName, phone, message }) => ({
      title: `${clinicName}的留言`,
      text: `${message}（${phone}）`,
      buttons: [],
    })),
})
