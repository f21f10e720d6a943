import { randomBytes } from 'node:crypto'
import type { Employee, EmployeePost, Post } from '@/api/employee'
import type { FoundClinic, RelatedClinic } from '@/api/relatedClinic'
import { isPhoneNumber } from '@/utils/values'
import { type Ask, type Backend, type State, defineArea, page, refuse } from '../area'
import { hashPassword, newAccount } from '../core/accounts'
import { type Member, newMember } from '../core/clinics'
import { numbered, statusOf } from '../core/orders'

declare module '../core/clinics' {
  interface Member {
    /** When the account joined the clinic or asked to. */
    relatedTime?: string
    /** What the clinic notes of its employee beside the rights. */
    notes?: Partial<Employee>
  }
}

declare module '../area' {
  interface State {
    posts: Post[]
    /** By clinic; where none is noted, its administrator. */
    legalPersons: Record<string, string>
  }
}

/** Nobody can be given this one. */
const administrator: Post = { id: 1, name: '管理员', postGroupId: 1 }

const waiting = 0
const approved = 1
const rejected = -1

const NOTES = [
  ...['identity', 'gender', 'birthday', 'type', 'workType', 'entryDate'],
  ...['contractSigningDate', 'education', 'graduatedSchool', 'leaveTime'],
] as (keyof Employee)[]

const right = (value: unknown) => (Number(value) === 1 ? 1 : 0)

function placeOf({ clinics, addresses }: State, clinicId: string) {
  const { province, city, district } = addresses.find((one) => one.clinicId === clinicId && one.isMain) ?? {}
  return {
    clinicId,
    clinicName: clinics.find((one) => one.clinicId === clinicId)!.clinicName,
    province,
    city,
    district,
  }
}

/** Of a clinic whose founder has told no name. */
const SAMPLE_PERSON = '测试法人'

const legalPersonOf = ({ legalPersons, members }: State, clinicId: string): string =>
  legalPersons[clinicId] ||
  members.find((member) => member.clinicId === clinicId && member.admin)?.name ||
  SAMPLE_PERSON

/** A clinic without an administrator could never get one again. */
const isOnlyAdmin = ({ members }: State, leaving: Member) =>
  leaving.admin &&
  !members.some((one) => one.clinicId === leaving.clinicId && one.admin && one.status === approved && one !== leaving)

/** The administrator's clinic with everybody who belongs to it or has asked to. */
const staffOf = ({ state, admin: { clinicId } }: Ask) =>
  state.members.filter((member) => member.clinicId === clinicId && member.status !== rejected)

const employeeOf = (ask: Ask, employeeId: unknown) =>
  staffOf(ask).find((member) => member.employeeId === Number(employeeId)) ?? refuse('员工不存在')

const postOf = ({ posts }: State, { admin, postId }: Member) =>
  posts.find(({ id }) => id === postId) ?? (admin ? administrator : undefined)

function postEntry(state: State, member: Member): EmployeePost[] {
  const post = postOf(state, member)
  if (!post) return []
  const { clinicId, clinicName } = placeOf(state, member.clinicId)
  return [
    { clinicId, clinicName, postId: post.id, postName: post.name, postGroupId: post.postGroupId, postGroupName: '' },
  ]
}

function shown(state: State, member: Member): Employee {
  const { userId, employeeId, name, phone, workStatus, balancePay, quotaPay, hidePrice, status, notes } = member
  return {
    ...notes,
    ...{ userId, employeeId, name, mobilePhone: phone, workStatus },
    ...{ isBalance: balancePay, isQuota: quotaPay, isHidePrice: hidePrice === 1 },
    auditStatus: status,
    postName: postOf(state, member)?.name,
  }
}

/** Takes what the administrator's form says of somebody. */
function write({ state }: Backend, member: Member, said: Partial<Employee>, postId: unknown): void {
  const post = state.posts.find(({ id }) => id === Number(postId))
  if (!post && !member.admin) refuse('请选择岗位')
  if (!said.name || !said.mobilePhone) refuse('请完善员工信息')
  if (said.mobilePhone !== member.phone && !isPhoneNumber(said.mobilePhone)) refuse('手机号格式不正确')
  Object.assign(member, {
    name: String(said.name),
    phone: String(said.mobilePhone),
    postId: post?.id ?? null,
    workStatus: Number(said.workStatus),
    balancePay: right(said.isBalance),
    quotaPay: right(said.isQuota),
    hidePrice: right(said.hidePrice),
  })
}

/** Whoever has none left can't pay any more, nor give them back to himself. */
function checkOwnRights(member: Member, said: Partial<Employee>): void {
  const { balancePay, quotaPay, hidePrice } = member
  const isLess = right(said.isBalance) < balancePay || right(said.isQuota) < quotaPay
  if (isLess || right(said.hidePrice) > hidePrice) refuse('不能取消本人的账号权益')
}

const notesOf = (body: Partial<Employee>): Partial<Employee> =>
  Object.fromEntries(NOTES.filter((key) => body[key] !== undefined).map((key) => [key, body[key]]))

export const employees = defineArea({
  seed: () => ({
    posts: ['医生', '护士', '助理', '前台', '采购'].map((name, index) => ({ id: index + 2, name, postGroupId: 2 })),
    legalPersons: { c1: '测试医生丁' },
  }),

  handlers: {
    'POST /tenant-api/v1/account/list-related-clinic': ({ state, account, body }) => {
      const own = state.members.filter(({ userId }) => userId === account.userId)
      const rows = own.map(({ clinicId, status, relatedTime }): RelatedClinic => ({
        ...placeOf(state, clinicId),
        status,
        relatedTime,
      }))
      return page(rows.reverse(), { pageNum: body.pageIndex, pageSize: body.pageSize })
    },

    'POST /tenant-api/v1/account/search-clinic': ({ state, account, body }): FoundClinic[] => {
      if (!body.name) return []
      const found = state.clinics.filter(({ clinicName }) => clinicName.includes(String(body.name))).slice(0, 3)
      return found.map(({ clinicId }) => {
        const member = state.members.find((one) => one.userId === account.userId && one.clinicId === clinicId)
        const person = legalPersonOf(state, clinicId).slice(1)
        return {
          ...placeOf(state, clinicId),
          related: member?.status,
          relatedTime: member?.relatedTime,
          person,
        }
      })
    },

    'POST /tenant-api/v1/account/relate-clinic': ({ backend, state, account, body }) => {
      const { userId, employeeName, phone } = account
      const clinic = state.clinics.find(({ clinicId }) => clinicId === body.clinicId) ?? refuse('门诊不存在')
      const { clinicId } = clinic
      if (!body.firstName || !legalPersonOf(state, clinicId).startsWith(body.firstName)) refuse('法人姓名校验失败')
      const known = state.members.find((one) => one.userId === userId && one.clinicId === clinicId)
      // Whoever has lost the answer applies again.
      if (known && known.status !== rejected) return null
      const member = { ...newMember(backend.newId(), userId, clinicId), name: employeeName, phone }
      state.members = [...state.members.filter((one) => one !== known), member]
      member.relatedTime = backend.clock.text()
      return null
    },

    'POST /tenant-api/v1/account/delete-relate/{clinicId}': ({ state, account, params }) => {
      state.members = state.members.filter(
        ({ userId, clinicId, status }) =>
          userId !== account.userId || clinicId !== params.clinicId || status !== rejected,
      )
      return null
    },

    'POST /tenant-api/v1/account/disassociateEmployee': (ask) => {
      const { state, account, query } = ask
      let leaving = state.members.find((one) => one.userId === account.userId && one.clinicId === query.clinicId)
      if (query.employeeId) {
        if (ask.admin.clinicId !== query.clinicId) refuse('仅门诊管理员可以操作')
        leaving = staffOf(ask).find(({ employeeId }) => employeeId === Number(query.employeeId))
        if (leaving === ask.admin) refuse('请在“关联门诊”中退出门诊')
      }
      if (leaving && isOnlyAdmin(state, leaving)) refuse('您是唯一的管理员，如需退出门诊请联系客服')
      state.members = state.members.filter((member) => member !== leaving)
      return null
    },

    'GET /tayuline-api/order/countEmployeeOrder': ({ state, account, query }) =>
      state.orders.filter(
        (order) => order.userId === account.userId && order.clinicId === query.clinicId && statusOf(order) !== numbered,
      ).length,

    'POST /tenant-api/v1/employee/list2': (ask) => {
      const { keyWord, postIds, workStatus, isQuota, isBalance, pageNum, pageSize } = ask.body
      const any = (wanted: unknown) => wanted === null || wanted === undefined || wanted === ''
      const rows = staffOf(ask).filter(
        (member) =>
          (any(keyWord) || member.name.includes(keyWord) || member.phone.includes(keyWord)) &&
          (!postIds?.length || postIds.includes(member.postId)) &&
          (any(workStatus) || member.workStatus === workStatus) &&
          (any(isQuota) || member.quotaPay === isQuota) &&
          (any(isBalance) || member.balancePay === isBalance),
      )
      rows.sort((one, other) => one.status - other.status)
      const shownRows = rows.map((member) => shown(ask.state, member))
      return page(shownRows, { pageNum, pageSize })
    },

    'POST /tayuline-api/clinic/countEmployee': (ask) => {
      const count = (status: number) => staffOf(ask).filter((member) => member.status === status).length
      return { employeeTotal: count(approved), auditEmployeeTotal: count(waiting) }
    },

    'GET /tenant-api/v1/employee/one/{id}': (ask) => {
      const { state, params } = ask
      const member = employeeOf(ask, params.id)
      const everywhere = state.members.filter(({ userId, status }) => userId === member.userId && status === approved)
      return {
        ...shown(state, member),
        clinicEmployeePostVOS: everywhere.flatMap((one) => postEntry(state, one)),
      }
    },

    'POST /platform-admin-api/post/list': ({ state, clinic: _, body }) =>
      page(state.posts, body.whetherPage ? body : {}),

    'POST /tenant-api/v1/employee/addEmployee': (ask) => {
      const { backend, state, admin, body } = ask
      if (staffOf(ask).some(({ phone }) => phone === body.mobilePhone)) refuse('该手机号已在员工列表中')
      const known = state.accounts.find(({ phone }) => phone === body.mobilePhone)
      const userId = known?.userId ?? `u${backend.newId()}`
      const member: Member = { ...newMember(backend.newId(), userId, admin.clinicId), status: approved }
      write(backend, member, body, body.loginClinicForms?.[0]?.postId)
      // Without a password that anybody knows: the first sign-in is by SMS code.
      if (!known) {
        const password = hashPassword(randomBytes(16).toString('hex'))
        state.accounts.push(newAccount(userId, member.phone, password, { employeeName: member.name }))
      }
      member.relatedTime = backend.clock.text()
      member.notes = notesOf(body)
      state.members = [
        ...state.members.filter((one) => one.userId !== userId || one.clinicId !== admin.clinicId),
        member,
      ]
      return null
    },

    'POST /tenant-api/v1/employee/editEmployee4post/{id}': (ask) => {
      const { admin, backend, body, params } = ask
      const member = employeeOf(ask, params.id)
      if (member.userId === admin.userId) checkOwnRights(member, body)
      const post = (body.loginClinicForms as EmployeePost[] | undefined)?.find(
        ({ clinicId }) => clinicId === admin.clinicId,
      )
      write(backend, member, body, post?.postId)
      member.notes = { ...member.notes, ...notesOf(body) }
      return null
    },

    'POST /tenant-api/v1/account/apply-pass': (ask) => {
      const { backend, state, body } = ask
      const member = applicant(ask)
      write(backend, member, { ...body, name: body.realName, mobilePhone: body.phone }, body.job)
      member.notes = { ...member.notes, gender: body.gender }
      member.status = approved
      // Whoever waits without a clinic goes on in this one.
      for (const signIn of state.signIns.values())
        if (signIn.userId === member.userId && !signIn.clinicId) signIn.clinicId = member.clinicId
      return null
    },

    'POST /tenant-api/v1/account/apply-reject': (ask) => {
      const member = applicant(ask)
      if (member.status !== waiting) refuse('该申请已通过')
      member.status = rejected
      return null
    },
  },

  desk: ({ state }) => [
    {
      title: '门诊法人',
      text: '申请关联门诊时，要填写法人姓名的第一个字。',
      facts: state.clinics.map(({ clinicId, clinicName }) => [clinicName, legalPersonOf(state, clinicId)]),
      buttons: [],
    },
  ],
})

/** Whom an administrator decides about. */
function applicant(ask: Ask): Member {
  const { admin, body } = ask
  if (admin.clinicId !== body.clinicId) refuse('仅门诊管理员可以操作')
  return staffOf(ask).find(({ userId }) => userId === body.userId) ?? refuse('申请不存在')
}
