import { type Id, isEmpty } from '@/utils/values'

/** How far somebody has come who has asked to join the clinic. */
export const AUDIT = { waits: 0, refused: -1 } as const

interface Listed {
  /** One of `AUDIT`. */
  auditStatus?: number
  employeeId?: Id | null
}

/** Where the staff list does not say it, whoever still waits lacks an employee's id. */
export const isWaiting = ({ auditStatus, employeeId }: Listed): boolean =>
  auditStatus === undefined ? isEmpty(employeeId) : Number(auditStatus) === AUDIT.waits
