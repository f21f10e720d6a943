import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { getStorage, setStorage } from '@/host'
import { clearStorage } from '@/api/pushBinding'
import { resetStoresAtSignOut } from '@/store'
import { useAddressStore } from '@/store/address'
import { useDesignStore } from '@/store/design'
import { useRootStore } from '@/store/root'
import { useUserStore } from '@/store/user'

let asked: string[]

/** The back-end answers each path with its body; other paths with an empty success. */
function backend(answers: Record<string, object | Promise<object>>) {
  const bodies = { '/order/name': { data: [] }, ...answers } as typeof answers
  asked = []
  vi.stubGlobal('fetch', async (url: string) => {
    const path = Object.keys(bodies).find((end) => url.endsWith(end))
    asked.push(url.split('/').at(-1)!)
    return new Response(JSON.stringify({ code: 200, data: {}, extra: {}, ...(path && (await bodies[path])) }))
  })
}

beforeEach(() => {
  setActivePinia(createPinia())
  sessionStorage.clear()
  setStorage('token', 't1')
})

it('shows the stored clinics at once, then loads clinics, account, order names and quota', async () => {
  setStorage('clinicList', [{ clinicId: 'old' }])
  setStorage('clinicId', 'c1')
  backend({
    '/switch-clinic': { data: [{ clinicId: 'c1' }] },
    '/order/name': { data: [{ code: 1, name: '隐形正畸' }] },
    '/getClinicQuota': { data: { balance: 5 }, extra: { tayuvon: true } },
  })
  const user = useUserStore()
  const loading = user.getSwitchClinic()
  expect(user.switchClinicList).toEqual([{ clinicId: 'old' }])
  await loading
  await vi.waitFor(() => expect(user.clinicQuota).toEqual({ balance: 5 }))
  expect(user).toMatchObject({ switchClinicList: [{ clinicId: 'c1' }], gotClinicList: true, quotaTayuVon: true })
  expect(user.clinicObj.clinicId).toBe('c1')
  expect(useRootStore()).toMatchObject({
    orderTypeText: { 1: '隐形正畸', 20: '商城' },
    orderTypeList: [{ value: 1, label: '隐形正畸' }],
    quickOrder: false,
  })
  expect(getStorage('remindTypes')).toEqual('[]')
})

it.each([
  ['a refused clinic list loads the account all the same', { code: 500, message: '' }, true],
  ['an account without clinics loads nothing more', { data: [] }, false],
])('%s', async (_name, answer, loadsAccount) => {
  backend({ '/switch-clinic': answer })
  const user = useUserStore()
  await user.getSwitchClinic()
  expect(user).toMatchObject({ switchClinicList: [], gotClinicList: true })
  expect(asked.includes('info')).toBe(loadsAccount)
})

it.each([
  ['was approved since it has signed in', ''],
  ['was there before it was linked', 'u1'],
  ['is left since another one has dismissed it', 'c9'],
])('an account goes on in its first clinic, which %s', async (_name, clinicId) => {
  setStorage('currentUserId', 'u1')
  setStorage('clinicId', clinicId)
  backend({
    '/switch-clinic': { data: [{ clinicId: 'c1' }] },
    '/change-clinic?clinicId=c1': { data: 't2', extra: { clinicId: 'c1', companyId: 'k1' } },
  })
  const user = useUserStore()
  await user.getSwitchClinic()
  expect([getStorage('token'), getStorage('clinicId'), getStorage('companyId')]).toEqual(['t2', 'c1', 'k1'])
  expect(user).toMatchObject({ switchClinicList: [{ clinicId: 'c1' }], gotClinicList: true })
})

it('forgets everything of an account at sign-out, late answers included', async () => {
  resetStoresAtSignOut()
  let answer!: (body: object) => void
  backend({ '/account/info': new Promise((resolve) => (answer = resolve)) })
  const user = useUserStore()
  user.STATE_CHANGE({ accountInfo: { employeeName: '甲' } })
  useAddressStore().purchaseContent({ id: 3 })
  const late = user.getUserInfo()
  clearStorage()
  expect(getStorage('token')).toBeUndefined()
  expect(user.accountInfo).toEqual({})
  expect(useAddressStore().purchasedproduct).toEqual({})
  answer({ data: { employeeName: '甲' } })
  await late
  expect(user.accountInfo).toEqual({})
})

it('reads what a clinic has never set as nothing, though the back-end answers null', async () => {
  backend({ '/color-config': { data: null }, 'series=A': { data: null } })
  const design = useDesignStore()
  await Promise.all([design.getColorConfig(), design.getDefaultProduct({ brandId: 1, series: 'A' })])
  expect(design).toMatchObject({ colorConfig: {}, defaultProduct: {} })
})
