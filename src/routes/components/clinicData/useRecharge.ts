import { computed, ref, shallowRef, watch } from 'vue'
import { onShow, usePage } from '@/host'
import {
  type BalanceConfig,
  type Recharge,
  aliRecharge,
  balanceConfig,
  listBalanceRecharge,
  saveRechargeInfo,
  wxReRecharge,
} from '@/api/funds'
import { isRefusal } from '@/api/requst'
import { sendOnce } from '@/api/sendOnce'
import { RECHARGE_PAID, RECHARGE_UNPAID } from '@/domain/pay/fundRecords'
import { jsonList } from '@/utils/jsonList'
import { useKept } from '@/utils/kept'
import { useLatest } from '@/utils/latest'
import { toCents, toYuan } from '@/utils/money'
import { DATE, DATE_TIME } from '@/utils/time/formats'
import { labTime } from '@/utils/time/labTime'
import { type Id, isEmpty } from '@/utils/values'
import { throughDay } from './throughDay'
import { useFundPayment } from './useFundPayment'

interface QuickAmount {
  /** In yuan. */
  amount: number
  descrip?: string
}

/** What a reload would forget, perhaps while it is being paid in another app. */
interface Begun {
  /** As last recorded. A new try pays the same one. */
  record?: Recharge
  /** null until a company is chosen. */
  tayuvon: boolean | null
  /** In yuan. */
  amount?: number | string
  payType?: number
}

function readRecord(record?: Recharge): Begun {
  return { record, tayuvon: record ? Boolean(record.tayuvon) : null, amount: record?.amount, payType: record?.payType }
}

/** Recharges are asked for from a day earlier: the phone's clock may be ahead of the back-end's. */
async function rechargesSince(time: string, tayuvon: boolean): Promise<Recharge[]> {
  const days = { startDate: labTime(time).subtract(1, 'day').format(DATE), endDate: labTime().format(DATE) }
  const query = { ...throughDay(days), pageNum: 1, pageSize: 100, whetherPage: false }
  return (await listBalanceRecharge(query, tayuvon)).data.list
}

/** A new recharge, or one that was recorded earlier and is still unpaid. */
export function useRecharge() {
  const page = usePage()

  const left: Begun | undefined = useKept('recharge', (): Begun | undefined => {
    // Whoever goes back finds what was recorded in its list; the next recharge is a new one.
    if (record.value && page.keepsTyped()) return undefined
    return { record: record.value, tayuvon: tayuvon.value, amount: amount.value, payType: payment.payType.value }
  })
  const opened = page.given as Recharge | undefined
  const begun = !opened && left ? left : readRecord(opened)
  const record = shallowRef(begun.record)

  const tayuvon = ref(begun.tayuvon)
  const amount = ref(begun.amount)

  const configs = shallowRef<BalanceConfig[]>()
  const { loading, failure, ask: load } = useLatest(balanceConfig, ({ data }) => (configs.value = data))
  onShow(() => {
    if (!configs.value) void load()
  })
  /** Why this user may not pay. */
  const refusal = computed(() => {
    const { value: error } = failure
    return isRefusal(error) ? error.message : undefined
  })

  const configOf = (company: boolean | null) => configs.value?.find((one) => one.tayuvon === company)
  const quickOf = (company: boolean | null) => jsonList<QuickAmount>(configOf(company)?.amountDesc)
  const config = computed(() => configOf(tayuvon.value))
  const quickList = computed(() => quickOf(tayuvon.value))

  const isAmong = (list: QuickAmount[]) => list.some((quick) => quick.amount === Number(amount.value))
  /** The amount is typed: "其他金额" was tapped, or no tile has what was recorded, or there are no tiles. */
  const isTyped = ref(false)
  watch([tayuvon, configs], ([company, known]) => {
    if (company === null || !known) return
    isTyped.value ||= !quickList.value.length || (!isEmpty(amount.value) && !isAmong(quickList.value))
  })

  function chooseAmount(quick?: number): void {
    isTyped.value = quick === undefined
    amount.value = quick
  }

  function chooseCompany(company: boolean): void {
    if (!isTyped.value && !record.value && !isAmong(quickOf(company))) amount.value = undefined
    tayuvon.value = company
  }

  const toTheCent = () => toYuan(toCents(amount.value))

  function missing(): string | undefined {
    if (tayuvon.value === null) return '请先选择充值类型'
    if (isEmpty(amount.value) || Number.isNaN(Number(amount.value))) return '充值金额不能为空'
    return Number(amount.value) < 0.01 ? '最低充值标准0.01元' : undefined
  }

  async function save(payType: number): Promise<Id> {
    const company = tayuvon.value!
    const createTime = record.value?.createTime ?? labTime().format(DATE_TIME)
    const recharge = { amount: toTheCent(), payType, remark: record.value?.remark ?? '', tayuvon: company }
    // The field shows what is paid.
    amount.value = recharge.amount
    const saveInto = async (known: Id | null) => ({
      ...recharge,
      id: (await saveRechargeInfo({ id: known, ...recharge })).data,
    })
    const isLike = (one: Recharge) => one.status === RECHARGE_UNPAID && one.amount === recharge.amount
    const made = record.value
      ? await saveInto(record.value.id)
      : await sendOnce(`recharge ${company} ${recharge.amount}`, {
          wish: payType,
          look: async () => (await rechargesSince(createTime, company)).filter(isLike),
          send: () => saveInto(null),
          edit: ({ id }) => saveInto(id),
        })
    record.value = { ...recharge, id: made.id, createTime, status: RECHARGE_UNPAID }
    return made.id
  }

  async function isPaid(): Promise<boolean> {
    if (!record.value) return false
    const { id, createTime, tayuvon: company = false } = record.value
    const recharges = await rechargesSince(createTime, company)
    return recharges.some((one) => String(one.id) === String(id) && one.status === RECHARGE_PAID)
  }

  const payment = useFundPayment({
    done: '充值成功',
    overview: '/components/clinicData/balanceData',
    missing,
    save,
    isPaid,
    isTayuvon: () => tayuvon.value === true,
    miniProgram: (payType) => {
      const id = record.value?.id ?? null
      return `/components/clinicData/recharge?type=detail&id=${id}&amount=${toTheCent()}&payType=${payType}`
    },
    alipay: (id, order) => aliRecharge({ ...order, id }),
    wechat: (id, order) => wxReRecharge({ ...order, id }),
  })
  payment.payType.value = begun.payType

  const settings = { configs, loading, refusal, load }
  return { ...payment, ...settings, tayuvon, amount, config, quickList, isTyped, chooseAmount, chooseCompany }
}
