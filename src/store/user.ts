import { defineStore } from 'pinia'
import { getStorage, setStorage, setTabBadge } from '@/host'
import { type Account, accountinfo } from '@/api/account'
import { type Clinic, switchClinic } from '@/api/clinic'
import { clinicQuota } from '@/api/clinicQuota'
import { isSuccess } from '@/utils/resultCodes'
import { useRootStore } from './root'
import { sameSession } from '@/utils/session'

declare module '@/host/storage' {
  interface StorageKeys {
    clinicList: Clinic[]
  }
}

export const SHOP_TAB = 1

export interface ChosenClinic {
  clinicId?: string
  companyId?: string
  currentUserId?: string
}

interface UserState {
  clinicObj: ChosenClinic
  /** Absent until the first load. */
  switchClinicList: Clinic[] | undefined
  accountInfo: Account
  gotClinicList: boolean
  clinicQuota: Record<string, unknown> | false
  /** The chosen clinic buys from the laboratory's second brand. */
  quotaTayuVon: boolean
}

export const useUserStore = defineStore('user', {
  state: (): UserState => ({
    clinicObj: {},
    switchClinicList: undefined,
    accountInfo: {},
    gotClinicList: false,
    clinicQuota: false,
    quotaTayuVon: false,
  }),
  actions: {
    STATE_CHANGE(changes: Partial<UserState>) {
      Object.assign(this, changes)
    },
    STATE_CHANGES(changes: Partial<UserState>) {
      Object.assign(this, changes)
    },
    /** Loads the clinics, then the account; the stored list is shown at once. */
    async getSwitchClinic() {
      const stored = getStorage('clinicList')
      if (stored?.length) this.switchClinicList = stored
      const current = sameSession()
      const answer = await switchClinic().finally(() => current() && (this.gotClinicList = true))
      if (!current()) return
      const loaded = isSuccess(answer)
      const list = loaded ? (answer.data ?? []) : []
      if (!loaded || list.length) void this.getUserInfo()
      setStorage('clinicList', list)
      this.switchClinicList = list
      if (loaded) {
        this.clinicObj = {
          clinicId: getStorage('clinicId'),
          companyId: getStorage('companyId'),
          currentUserId: getStorage('currentUserId'),
        }
      }
    },
    async getUserInfo() {
      const current = sameSession()
      const { data } = await accountinfo()
      if (!current()) return
      if (data.productNew) setTabBadge(SHOP_TAB, 'new')
      this.accountInfo = data
      void useRootStore().getShowOrderList()
      if (data.userAuth !== -1) void this.getClinicQuota()
    },
    /** Before a step that depends on the account: what was lost, or is still on its way, is asked for again. */
    async needAccount() {
      const root = useRootStore()
      if (!this.accountInfo.userId) await this.getUserInfo()
      if (!root.orderTypeList.length) await root.getShowOrderList()
    },
    async getClinicQuota() {
      const current = sameSession()
      const { data, extra } = await clinicQuota()
      if (current()) this.STATE_CHANGE({ clinicQuota: data, quotaTayuVon: Boolean(extra?.tayuvon) })
    },
  },
})
