import { useIntervalFn } from '@vueuse/core'
import { computed, reactive } from 'vue'
import { showToast } from '@/host'
import { type SmsRequest, smsCaptcha } from '@/api/login'
import { config } from '@/utils/config'
import { useSubmit } from '@/utils/submit'
import { isEmpty } from '@/utils/values'

const WAIT = 60_000

type Kind = SmsRequest['type']

/** Seconds until the next code of each kind; it goes on when the page is left. */
const left = reactive<Partial<Record<Kind, number>>>({})
const ends: Partial<Record<Kind, number>> = {}

function countDown(type: Kind): void {
  ends[type] = Date.now() + WAIT
  const { pause } = useIntervalFn(
    () => {
      left[type] = Math.max(Math.round((ends[type]! - Date.now()) / 1000), 0)
      if (!left[type]) pause()
    },
    1000,
    { immediateCallback: true },
  )
}

/** A code counts once: whoever has lost the answer to it needs another one now. */
export function offerSmsCode(type: Kind): void {
  ends[type] = left[type] = 0
}

async function sign(phone: string): Promise<{ noncestr: string; sign: string }> {
  // Few sign in by a code, and the first screen is better off without this.
  const { md5 } = await import('js-md5')
  const noncestr = String(crypto.getRandomValues(new Uint32Array(1))[0] % 1e6).padStart(6, '0')
  return { noncestr, sign: md5(md5(phone + noncestr) + config.smsSignKey) }
}

/** The button that asks for an SMS code: its text, and what a tap does. */
export function useSmsCode(type: Kind) {
  const { submit } = useSubmit(async (phone: string) => {
    if (isEmpty(phone)) return showToast('请输入手机号')
    if (left[type]) return
    await smsCaptcha({ phone, type, ...(await sign(phone)) })
    countDown(type)
  })
  return {
    smsText: computed(() => (left[type] ? `${left[type]}s后获取` : '获取验证码')),
    waiting: computed(() => Boolean(left[type])),
    getcaptcha: submit,
  }
}
