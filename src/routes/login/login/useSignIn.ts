import { promiseTimeout, useTimeoutFn } from '@vueuse/core'
import { reactive, ref } from 'vue'
import {
  type CarrierAnswer,
  closeCarrierSignIn,
  getSystemInfo,
  isAppInstalled,
  onBackPress,
  onShow,
  openCarrierSignIn,
  openPartnerApp,
  partnerStart,
  preparePage,
  showToast,
  takeLaunchArguments,
  usePage,
} from '@/host'
import { type ClinicChoice, type SignInAnswer, getPhoneNumber, getToken, login, loginCaptcha } from '@/api/login'
import { RequestFailed } from '@/api/requst'
import { HOME, finishSignIn } from '@/common/signIn/finishSignIn'
import { useLatestSignIn } from '@/common/signIn/latestSignIn'
import { exchangePartnerToken } from '@/common/signIn/partnerExchange'
import { signInPhone } from '@/common/signIn/phone'
import { offerSmsCode } from '@/common/signIn/smsCode'
import { config } from '@/utils/config'
import { useKept } from '@/utils/kept'
import { isSuccess } from '@/utils/resultCodes'
import { useSubmit } from '@/utils/submit'
import { isEmpty } from '@/utils/values'

export enum Mode {
  Start,
  Sms,
  Password,
  Clinic,
}

/** Longer, in ms, than the carrier's page needs to come up. */
const PATIENCE = 3000

/** The carrier's page was left by its "another way" or by closing it. */
const OTHER_WAY = 30002
const CLOSED = 30003

interface Entered {
  mode: Mode
  phone: string
  account: string
}

/** The four ways in, and the choice of the clinic that ends them. */
export function useSignIn() {
  const page = usePage()
  const { navigateTo, reLaunch } = page
  const { latest, giveUp } = useLatestSignIn()
  // The phone may throw the page away while the code is read. Neither code nor password is kept.
  const left: Entered | undefined = useKept('signIn', (): Entered => {
    const mode = loginType.value === Mode.Clinic ? formerMode : loginType.value
    return { mode, phone: form.phone, account: form.account }
  })
  const loginType = ref(left?.mode ?? Mode.Start)
  const agreed = ref(false)
  /** The user has tried to go on without the agreement. */
  const missed = ref(false)
  const form = reactive({ phone: left?.phone ?? '', phoneCaptcha: '', account: left?.account ?? '', password: '' })
  const clinicList = ref<ClinicChoice[]>([])
  const clinic = ref<ClinicChoice>()
  let formerMode = Mode.Start
  let currentUserId = ''
  /** Until the user has chosen another way, the SMS form is preceded by the carrier's own sign-in. */
  let preLogin = true

  function show(mode: Mode): void {
    giveUp()
    if (!partnerStart.value) closeCarrierSignIn()
    turnTo(mode)
  }

  function turnTo(mode: Mode): void {
    if (mode === Mode.Sms || mode === Mode.Password) agreed.value = missed.value = false
    formerMode = loginType.value
    loginType.value = mode
    page.scrollTo(0)
  }

  async function goLoginChange(mode: Mode): Promise<void> {
    if (mode === Mode.Sms && preLogin && !partnerStart.value) await oneClickLogin()
    else show(mode)
  }

  const { submit: oneClickLogin } = useSubmit(async () => {
    const opened = openCarrierSignIn({
      icon: 'static/auth_icon.png',
      buttonText: '本机号码一键登录',
      agreements: [
        { title: '用户服务协议', address: config.userAgreement },
        { title: '隐私政策', address: config.privacyPolicy },
      ],
      agreementTicked: getSystemInfo().osName === 'ios',
    })
    const asked = latest(opened)
    // Whoever signs in by another way meanwhile has no use for its page.
    asked.catch(() => void opened.then(closeCarrierSignIn))
    const answer = await Promise.race([asked, promiseTimeout(PATIENCE)])
    if (!answer) {
      void asked.then(takeLate)
      // It waits below the carrier's page, or in place of one that never comes.
      return turnTo(Mode.Sms)
    }
    if ('openid' in answer) return signInByNumber(answer.openid, answer.access_token)
    if (answer.code === CLOSED) return
    preLogin = false
    show(answer.code === OTHER_WAY ? Mode.Sms : Mode.Password)
  })

  /** By now he stands at the SMS form, and stays there. */
  async function takeLate(answer: CarrierAnswer): Promise<void> {
    if ('openid' in answer) return signInByNumber(answer.openid, answer.access_token)
    if (answer.code === CLOSED) return
    preLogin = false
    closeCarrierSignIn()
  }

  async function signInByNumber(openid: string, accessToken: string): Promise<void> {
    if (isEmpty(openid) || isEmpty(accessToken)) return
    const answer = await latest(getPhoneNumber({ openid, accessToken })).finally(closeCarrierSignIn)
    if (isSuccess(answer)) await signedIn(answer.data)
    else show(Mode.Password)
  }

  async function goPhoneLogin(): Promise<void> {
    if (isEmpty(form.phone)) return showToast('请输入手机号')
    if (isEmpty(form.phoneCaptcha)) return showToast('请输验证码')
    const answer = await latest(loginCaptcha(form)).catch((error) => {
      if (error.cause) offerSmsCode('login')
      throw error
    })
    await signedIn(answer.data)
  }

  async function goAccountLogin(): Promise<void> {
    if (isEmpty(form.account)) return showToast('请输入账号')
    if (isEmpty(form.password)) return showToast('请输入密码')
    await signedIn((await latest(login({ ...form, account: form.account.trim(), ...signInPhone() }))).data)
  }

  async function getClinicToken(): Promise<void> {
    if (!clinic.value) return showToast('请选择要登录的门诊')
    try {
      const { data, extra } = await latest(getToken({ clinicId: clinic.value.clinicId, currentUserId }))
      await finishSignIn({ ...extra, token: data, currentUserId })
    } catch (error) {
      // The choice has expired, or it was made and its answer lost: only a new sign-in leads on.
      if (error instanceof RequestFailed && error.code === 401) goBack()
      throw error
    }
  }

  async function signedIn(answer: SignInAnswer): Promise<void> {
    currentUserId = answer.currentUserId
    if (!isEmpty(answer.token)) return finishSignIn({ ...answer, clinicId: answer.clinicId ?? '' })
    clinicList.value = answer.clinicList ?? []
    show(Mode.Clinic)
  }

  const { busy, submit: goLogin } = useSubmit(async () => {
    if (loginType.value === Mode.Clinic) return getClinicToken()
    missed.value = !agreed.value && !partnerStart.value
    if (missed.value) return showToast('请阅读并同意《用户协议》《隐私政策》')
    await (loginType.value === Mode.Sms ? goPhoneLogin() : goAccountLogin())
  })

  function goBack(): void {
    giveUp()
    if (loginType.value === Mode.Start) {
      void reLaunch(HOME)
    } else if (loginType.value === Mode.Clinic) {
      clinicList.value = []
      clinic.value = undefined
      loginType.value = formerMode
    } else {
      loginType.value = Mode.Start
    }
  }

  // The phone's own back goes one step back too, as long as there is one.
  onBackPress(() => {
    const isInside = loginType.value !== Mode.Start
    if (isInside) goBack()
    return isInside
  })

  /** The partner's app may hand its token over in two ways at once. */
  const { submit: exchange } = useSubmit(async (token: string) =>
    finishSignIn(await latest(exchangePartnerToken(token))),
  )

  /** Signs in through the partner platform's app, or on its sign-in page where the app is missing. */
  const { submit: goPEX } = useSubmit(async () => {
    const installed = await isAppInstalled({ package: config.pexPackage, scheme: config.pexScheme })
    if (!installed) return navigateTo('/login/pexLogin/pexLogin')
    // Whoever comes back from there without a word can tap again.
    void latest(openPartnerApp()).then((token) => void (token && exchange(token)))
  })

  // The partner's app hands its token over in the launch arguments, which come a moment after the page shows.
  const { start: takePartnerToken } = useTimeoutFn(
    () => {
      const token = partnerTokenOf(takeLaunchArguments())
      if (token) void exchange(token)
    },
    200,
    { immediate: false },
  )
  onShow(takePartnerToken)

  // It comes next, and can come while the user types.
  preparePage(HOME)

  return { loginType, agreed, missed, form, clinicList, clinic, busy, goLoginChange, goLogin, goBack, goPEX }
}

/** "LoginToken=…" on iOS, JSON elsewhere. */
function partnerTokenOf(launchArguments: string): string {
  if (!launchArguments) return ''
  if (getSystemInfo().osName === 'ios') return launchArguments.split('LoginToken=')[1] ?? ''
  try {
    return (JSON.parse(launchArguments) as { LoginToken?: string }).LoginToken ?? ''
  } catch {
    return ''
  }
}
