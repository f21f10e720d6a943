import { type ProductionRow, list4Produce } from '@/api/patient'
import type { PageQuery } from '@/api/lists'

/*
 * The four lists that follow a production to the clinic, by the status under which they are asked for.
 */

export const QUESTIONS = 10
export const PRODUCING = 1
export const SHIPPED = 2

/** With the number that tells how much waits there. */
export const PRODUCTION_TABS = [
  { name: '待确认', value: QUESTIONS, counter: 'confirmingCount' },
  { name: '生产中', value: PRODUCING, counter: 'producing' },
  { name: '待收货', value: SHIPPED, counter: 'waitReceivedCount' },
  { name: '已签收', value: 3 },
] as const

export type ProductionStatus = (typeof PRODUCTION_TABS)[number]['value']

/** A row remembers its list: it may still be shown when another one has been chosen. */
export interface ListedProduction extends ProductionRow {
  status: ProductionStatus
}

/** Questions name the patient's fields otherwise. */
const listed = (row: ProductionRow, status: ProductionStatus): ListedProduction =>
  status === QUESTIONS
    ? { ...row, status, avatar: row.patientAvatar, gender: row.patientGender, birthday: row.patientBirthday }
    : { ...row, status }

/** What has waited longest for its receipt comes first, of everything else the newest. */
export async function loadProductions(status: ProductionStatus, paging: PageQuery) {
  const { data, extra } = await list4Produce({ ...paging, status, isAsc: status === SHIPPED ? 'asc' : 'desc' })
  return { ...data, list: data.list.map((row) => listed(row, status)), counts: extra ?? {} }
}
