import { loadEnv } from 'vite'
import { createBackend } from './app'
import { serve } from './serve'

const env = loadEnv('development', process.cwd(), ['VITE_', 'SMS_', 'PORT'])
const backend = createBackend({ smsCode: env.SMS_CODE, smsSignKey: env.VITE_SMS_SIGN_KEY })
const port = Number(env.PORT || 8080)
const { origin } = await serve(backend, { port }).catch((error: NodeJS.ErrnoException) => {
  if (error.code !== 'EADDRINUSE') throw error
  console.error(`端口 ${port} 已被占用，请换一个，例如 PORT=${port + 1} npm start`)
  process.exit(1)
})

console.log(`
棠岳云舟  ${origin}
技工所工作台  ${origin}/lab

示例账号（密码 Abc12345，短信验证码 ${backend.options.smsCode}）
${backend.state.accounts
  .map(({ userId, phone }) => {
    const names = backend.state.members
      .filter((member) => member.userId === userId)
      .map((member) => backend.state.clinics.find((clinic) => clinic.clinicId === member.clinicId)?.clinicName)
    return `  ${phone}  ${names.join('、') || '无门诊'}`
  })
  .join('\n')}
`)
