import { computed, reactive, ref, shallowRef } from 'vue'
import { getStorage, onShow, onUnload, removeStorage } from '@/host'
import {
  type BalanceConfig,
  type Recharge,
  aliRecharge,
  balanceConfig,
  listBalanceRecharge,
  saveRechargeInfo,
  wxReRecharge,
} from '@/api/funds'
import { RECHARGE_PAID } from '@/domain/pay/fundRecords'
import { jsonList } from '@/utils/jsonList'
import { toCents, toYuan } from '@/utils/money'
import { DATE } from '@/utils/time/formats'
import { labTime } from '@/utils/time/labTime'
import { type Id, isEmpty } from '@/utils/values'
import { throughDay } from './throughDay'
import { useFundPayment } from './useFundPayment'

declare module '@/host/storage' {
  interface StorageKeys {
    /** The recorded recharge that is to be paid now; none for a new one. */
    payData: Recharge
  }
}

export interface QuickAmount {
  /** In yuan. */
  amount: number
  descrip?: string
}

/** A new recharge, or one that was recorded earlier and is still unpaid. */
export function useRecharge() {
  const record = getStorage('payData')
  onUnload(() => removeStorage('payData'))

  /** null until a company is chosen. */
  const tayuvon = ref<boolean | null>(record ? Boolean(record.tayuvon) : null)
  const form = reactive<{ id: Id | null; amount: number | string | null; remark: string }>({
    id: record?.id ?? null,
    amount: record?.amount ?? null,
    remark: record?.remark ?? '',
  })

  const configs = shallowRef<BalanceConfig[]>([])
  onShow(async () => {
    if (!configs.value.length) configs.value = (await balanceConfig()).data
  })

  const configOf = (company: boolean | null) => configs.value.find((config) => config.tayuvon === company)
  const offered = (company: boolean | null) => jsonList<QuickAmount>(configOf(company)?.amountDesc)
  const config = computed(() => configOf(tayuvon.value))
  const quickList = computed(() => offered(tayuvon.value))

  const isQuick = (list: QuickAmount[]) => list.some(({ amount }) => amount === Number(form.amount))
  /** "其他金额" was tapped. */
  const isOther = ref(false)
  /** What an earlier recharge was for is always seen, as a tile or in the field. */
  const isTyped = computed(() => isOther.value || Boolean(record && !isQuick(quickList.value)))

  function chooseAmount(amount?: number): void {
    isOther.value = amount === undefined
    form.amount = amount ?? ''
  }

  function chooseCompany(company: boolean): void {
    if (!isTyped.value && !record && !isQuick(offered(company))) form.amount = null
    tayuvon.value = company
  }

  function missing(): string | undefined {
    if (tayuvon.value === null) return '请先选择充值类型'
    const amount = Number(form.amount)
    if (isEmpty(form.amount) || Number.isNaN(amount)) return '充值金额不能为空'
    return amount < 0.01 ? '最低充值标准0.01元' : undefined
  }

  /** As last recorded: with which company, and since when. */
  let saved = { company: tayuvon.value ?? false, since: (record?.createTime ?? '').slice(0, 10) }

  async function save(payType: number): Promise<Id> {
    // The field shows what is paid, to the cent.
    const amount = toYuan(toCents(form.amount))
    form.amount = amount
    const company = tayuvon.value!
    const { data } = await saveRechargeInfo({ id: form.id, amount, payType, remark: form.remark, tayuvon: company })
    form.id = data
    saved = { company, since: saved.since || labTime().format(DATE) }
    return data
  }

  async function isPaid(): Promise<boolean> {
    const range = throughDay({ startDate: saved.since, endDate: labTime().format(DATE) })
    const { data } = await listBalanceRecharge(
      { ...range, pageNum: 1, pageSize: 100, whetherPage: false },
      saved.company,
    )
    return data.list.some(({ id, status }) => String(id) === String(form.id) && status === RECHARGE_PAID)
  }

  const payment = useFundPayment({
    ...{ overview: '/components/clinicData/balanceData', missing, save, isPaid },
    isTayuvon: () => tayuvon.value === true,
    miniProgram: (payType) =>
      `/components/clinicData/recharge?type=detail&id=${form.id}&amount=${form.amount}&payType=${payType}`,
    alipay: (id, order) => aliRecharge({ ...order, id }),
    wechat: (id, order) => wxReRecharge({ ...order, id }),
  })
  payment.payType.value = record?.payType

  return { ...payment, tayuvon, form, configs, config, quickList, isTyped, isOther, chooseAmount, chooseCompany }
}
