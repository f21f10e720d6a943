import { defineArea, refuse } from '../area'
import { checkPassword, hashPassword } from '../core/accounts'
import { storeFile } from '../core/files'
import { samplePdf } from '../samples/document'

export const account = defineArea({
  seed(backend) {
    const certificate = samplePdf('公司证件', '正式环境在此显示技工所的营业执照。')
    storeFile(backend, 'upload/document/companyCertificate.pdf', certificate)
    return {}
  },

  handlers: {
    // The app sends the whole record; phone number and rights are not the user's to change.
    'POST /tenant-api/account/update-info': ({ state, account, body }) => {
      for (const key of ['nickName', 'employeeName', 'birthDay', 'avatar'] as const)
        if (typeof body[key] === 'string') account[key] = body[key]
      if ([0, 1, 2].includes(body.gender)) account.gender = body.gender
      // Nobody else writes into the staff list what an administrator is called.
      for (const member of state.members)
        if (member.userId === account.userId && member.admin) member.name = account.employeeName
      return null
    },

    'POST /tenant-api/account/change-passwd': ({ account, body }) => {
      if (!checkPassword(body.oldPasswd, account.password)) refuse('原始密码错误')
      if (!body.newPasswd) refuse('请输入新密码')
      account.password = hashPassword(body.newPasswd)
      return null
    },
  },
})
