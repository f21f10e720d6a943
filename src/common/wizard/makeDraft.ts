import { type BaseInfo, saveBaseInfo } from '@/api/caseCreation'
import { WHOLE_LIST } from '@/api/lists'
import { orderBaseInfo, orderholdbox } from '@/api/order'
import { getPatient } from '@/api/patient'
import { sendOnce } from '@/api/sendOnce'
import { isEmpty } from '@/utils/values'

const NEW_CASES = 1

/** The drafts of the patient. Of those without one nobody can tell whose they are. */
async function draftsOf({ orderType, patientId }: BaseInfo): Promise<{ id: string }[]> {
  if (isEmpty(patientId)) return []
  const [{ data: patient }, { data: drafts }] = await Promise.all([
    getPatient({ patientId }),
    orderholdbox({ ...WHOLE_LIST, stageType: NEW_CASES, orderType }),
  ])
  // The list names the patient only; another one may have the same name.
  const alike = drafts.list.filter((draft) => draft.orderType === orderType && draft.patientName === patient.name)
  const orders = await Promise.all(alike.map(async ({ orderId }) => (await orderBaseInfo({ orderId })).data))
  return orders.flatMap((order) => (order.patientId === patientId ? { id: order.orderId! } : []))
}

/** The first save of a case; returns its order. */
export async function makeDraft(info: BaseInfo): Promise<string> {
  const { id } = await sendOnce(`new case ${info.orderType} ${info.patientId ?? ''}`, {
    wish: info,
    look: () => draftsOf(info),
    async send() {
      const { data } = await saveBaseInfo(info)
      return { id: typeof data === 'object' ? data.orderId : String(data) }
    },
    edit: (draft) => saveBaseInfo({ ...info, orderId: draft.id }),
  })
  return id
}
