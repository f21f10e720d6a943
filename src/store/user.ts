import { defineStore } from 'pinia'
import { getStorage, partnerStart, removeStorage, setStorage, setTabBadge, showToast } from '@/host'
import { type Account, accountinfo } from '@/api/account'
import { type Clinic, switchClinic } from '@/api/clinic'
import { clinicQuota } from '@/api/clinicQuota'
import { changeclinic } from '@/api/login'
import { saveClientid, unBindCLient } from '@/api/pushBinding'
import { isSuccess } from '@/utils/resultCodes'
import { claimTab, sameSession } from '@/utils/session'
import { Refused } from '@/utils/submit'
import { useAddressStore } from './address'
import { useRootStore } from './root'

declare module '@/host/storage' {
  interface StorageKeys {
    clinicList: Clinic[]
  }
}

export const SHOP_TAB = 1

export const DISMISSED = '您已不在该门诊'

interface ChosenClinic {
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

const findClinic = (clinics: Clinic[] | undefined, id?: string): Clinic | undefined =>
  clinics?.find(({ clinicId }) => String(clinicId) === String(id))

/**
 * The stored sign-in is for no clinic, or for one that has dismissed the account. One by a coupon's link doesn't say for
 * which clinic it is.
 */
function isForNone(clinics: Clinic[]): boolean {
  const clinicId = getStorage('clinicId')
  return clinicId !== undefined && !findClinic(clinics, clinicId)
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
  getters: {
    hasOtherClinics: ({ switchClinicList }) => (switchClinicList?.length ?? 0) > 1,
    /** The clinic that the account works in. */
    ownClinic: ({ switchClinicList, clinicObj }) => findClinic(switchClinicList, clinicObj.clinicId),
    /** The clinic of the sign-in has dismissed the account. Before its first clinic an account has its own id there. */
    isDismissed: ({ switchClinicList, clinicObj: { clinicId, currentUserId } }) =>
      switchClinicList !== undefined &&
      !!clinicId &&
      clinicId !== currentUserId &&
      !findClinic(switchClinicList, clinicId),
  },
  actions: {
    STATE_CHANGE(changes: Partial<UserState>) {
      Object.assign(this, changes)
    },
    STATE_CHANGES(changes: Partial<UserState>) {
      Object.assign(this, changes)
    },
    /** Loads the clinics, then the account; the stored list is shown at once. */
    async getSwitchClinic(): Promise<void> {
      const stored = getStorage('clinicList')
      if (stored?.length) this.switchClinicList = stored
      const current = sameSession()
      try {
        const answer = await switchClinic()
        if (!current()) return
        const loaded = isSuccess(answer)
        const list = loaded ? answer.data : []
        if (list.length && isForNone(list)) {
          if (findClinic(this.switchClinicList, getStorage('clinicId'))) showToast(DISMISSED)
          // A clinic was approved after the sign-in, or the account had one before it was linked to the partner's.
          await this.changeClinic(list[0].clinicId)
          if (!current()) return await this.getSwitchClinic()
        }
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
      } finally {
        if (current()) this.gotClinicList = true
      }
    },
    /** Changes to another clinic of the account, unless `isWished` says no when the answer comes. */
    async changeClinic(clinicId: string, isWished: () => boolean = () => true) {
      const current = sameSession()
      const { data: token, extra } = await changeclinic({ clinicId })
      if (!isWished()) throw new Refused()
      if (!current()) return
      // Sent with the old token, to which the binding belongs; only the next binding waits for it.
      const unbound = unBindCLient().catch(() => undefined)
      if (getStorage('clinicId') !== extra.clinicId) useAddressStore().mailinGmodel([])
      removeStorage('homeData')
      setStorage('companyId', extra.companyId)
      setStorage('clinicId', extra.clinicId)
      setStorage('isDisplayedLicenseUpdate', false)
      setStorage('token', token)
      // What was begun in the last clinic must not go out in the name of this one.
      claimTab()
      this.clinicObj = { ...this.clinicObj, ...extra }
      if (!partnerStart.value) void unbound.then(saveClientid)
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
    /** Makes sure that account and order types are loaded, for steps that depend on them. */
    async needAccount() {
      const root = useRootStore()
      if (!this.accountInfo.userId) await this.getUserInfo()
      if (!root.orderTypeList.length) await root.getShowOrderList()
    },
    /** Loads what could not be loaded at the start. */
    async recover(): Promise<void> {
      if (!this.gotClinicList || !getStorage('token')) return
      if (!Object.keys(this.clinicObj).length) await this.getSwitchClinic()
      else if (this.switchClinicList?.length) await this.needAccount()
    },
    async getClinicQuota() {
      const current = sameSession()
      const { data, extra } = await clinicQuota()
      if (current()) this.STATE_CHANGE({ clinicQuota: data, quotaTayuVon: Boolean(extra?.tayuvon) })
    },
  },
})
