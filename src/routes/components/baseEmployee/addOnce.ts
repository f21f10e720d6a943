import { type EmployeeForm, addEmployee, editEmployee, getEmployeeTable } from '@/api/employee'
import { isUnanswered } from '@/common/wizard/isUnanswered'
import { deepClone } from '@/utils/values'

async function findSame({ name, mobilePhone }: EmployeeForm) {
  const query = { keyWord: mobilePhone, postIds: null, workStatus: null, isQuota: null, isBalance: null }
  const { data } = await getEmployeeTable({ ...query, pageNum: 1, pageSize: 10, whetherPage: true })
  return data.list.find((one) => one.name === name && one.mobilePhone === mobilePhone)
}

/** Adds an employee. Tried again after a lost answer, it changes whom the earlier try has added, if it arrived. */
export function addOnce() {
  let lost: EmployeeForm | undefined

  return async (form: EmployeeForm): Promise<unknown> => {
    const added = lost && (await findSame(lost))
    if (added) return editEmployee(form, added.employeeId!)
    try {
      return await addEmployee(form)
    } catch (error) {
      lost = isUnanswered(error) ? deepClone(form) : undefined
      throw error
    }
  }
}
