import { afterEach, expect, test, vi } from 'vitest'
import { reviewOf } from '@/routes/components/myclinic/certification'

afterEach(() => void vi.useRealTimers())

test.each([
  { authStatus: 0, licenceExpDate: 20260101, text: '机构资质审核中' },
  { authStatus: 2, licenceExpDate: 20260101, text: '机构资质审核不通过，请重新提交或联系客服' },
  { authStatus: 1, licenceExpDate: 20260309, text: '医疗机构许可证已过期，请尽快完成更新，以免耽误您的正常使用。' },
  { authStatus: 1, licenceExpDate: '', text: '医疗机构许可证已过期，请尽快完成更新，以免耽误您的正常使用。' },
  { authStatus: 1, licenceExpDate: '20260310', text: undefined },
])('review $authStatus with a licence until "$licenceExpDate"', ({ text, ...record }) => {
  // The last hour of its last day in Shanghai.
  vi.useFakeTimers({ now: new Date('2026-03-10T15:30:00Z') })
  expect(reviewOf({ companyName: '甲门诊', ...record })?.text).toBe(text)
})
