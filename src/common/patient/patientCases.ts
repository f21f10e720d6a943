import { WHOLE_LIST } from '@/api/lists'
import { orderBaseInfo, orderList } from '@/api/order'
import type { Patient } from '@/api/patient'
import { type Id, isEmpty } from '@/utils/values'

/** As it is now: a colleague may have named another patient since. */
export async function isPatientOf(orderId: Id | null | undefined, patientId: string): Promise<boolean> {
  return !isEmpty(orderId) && (await orderBaseInfo({ orderId })).data.patientId === patientId
}

/** Whether the order names him, and no other case does. */
export async function isOnlyPatientOf(
  orderId: Id | null | undefined,
  { patientId, name }: Pick<Patient, 'patientId' | 'name'>,
): Promise<boolean> {
  if (!(await isPatientOf(orderId, patientId))) return false
  const lists = await Promise.all([false, true].map((holdBox) => orderList({ ...WHOLE_LIST, keyWords: name, holdBox })))
  // The lists tell a patient's name, which another one may bear, too.
  const alike = lists
    .flatMap(({ data }) => data.list)
    .filter((one) => one.patientName?.trim() === name && one.orderId !== orderId)
  const areHis = await Promise.all(alike.map((one) => isPatientOf(one.orderId, patientId)))
  return !areHis.includes(true)
}
