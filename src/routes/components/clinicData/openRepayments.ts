import { type Repayment, listClinicQuotaDetailRePayment } from '@/api/funds'

/** What the clinic has to pay back, however long ago it was billed. */
export async function openRepayments(): Promise<Repayment[]> {
  const query = { pageNum: 1, pageSize: 10, whetherPage: false, isAsc: '', orderByColumn: '', status: '1' } as const
  return (await listClinicQuotaDetailRePayment(query)).data.list
}
