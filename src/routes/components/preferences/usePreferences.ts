import { computed, ref, shallowRef } from 'vue'
import { showToast, usePage } from '@/host'
import { brandList } from '@/api/caseCreation'
import { preference, preferenceedit } from '@/api/preference'
import { type Answer, type Answers, readAnswers, unfinishedItem, writeAnswers } from '@/domain/preferences/answers'
import { offerTrayColors } from '@/domain/preferences/removeApplianceData'
import { type OrderType, PRODUCT } from '@/domain/products'
import { useKept } from '@/utils/kept'
import { useLatest } from '@/utils/latest'
import { useSubmit } from '@/utils/submit'
import { type PreferenceType, preferenceTypes } from './preferenceTypes'

async function findRecord(orderType: OrderType) {
  const { data } = await preference()
  return data.find((record) => record.orderType === orderType)
}

async function getApplianceColor(): Promise<void> {
  const { data } = await brandList({ orderType: PRODUCT.appliance })
  if (data.length) offerTrayColors(data[0].trayColor ?? [])
}

/** The record is read anew: a wizard, or a save whose answer was lost, may have changed it since. */
async function save({ orderType, items }: PreferenceType, answers: Answers): Promise<void> {
  const chosen = writeAnswers(items, answers)
  const record = await findRecord(orderType)
  const content = JSON.stringify({ ...chosen, scanRod: record?.content?.scanRod })
  // A first record has an empty id, that of appliances none at all.
  const id = orderType === PRODUCT.appliance ? undefined : ''
  await preferenceedit({ preferences: [{ id, ...record, orderType, content }] })
}

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

/** The answers that differ from those. */
const changesFrom = (stored: Answers, answers: Answers): Answers =>
  Object.fromEntries(Object.entries(answers).filter(([key, answer]) => !isSame(answer, stored[Number(key)])))

/** The clinic's preferences for one kind of case at a time. */
export function usePreferences(first: PreferenceType) {
  const page = usePage()
  const preferenceType = shallowRef(first)
  /** Absent until the clinic's record has loaded. */
  const stored = ref<Answers>()
  /** Each kind of case keeps its own until they are saved. */
  const unsaved = ref<Partial<Record<OrderType, Answers>>>({})

  const isUnsaved = ({ orderType }: PreferenceType): boolean => Object.keys(unsaved.value[orderType] ?? {}).length > 0
  const left = useKept('unsaved', () =>
    preferenceTypes.some(isUnsaved) ? { orderType: preferenceType.value.orderType, answers: unsaved.value } : undefined,
  )
  if (left) unsaved.value = left.answers

  const changes = computed(() => unsaved.value[preferenceType.value.orderType] ?? {})
  const answers = computed(() => stored.value && { ...stored.value, ...changes.value })

  function give(key: number, answer?: Answer): void {
    const { orderType } = preferenceType.value
    unsaved.value[orderType] = changesFrom(stored.value!, { ...changes.value, [key]: answer })
  }

  let saving: Promise<void> | undefined

  const { loading, ask } = useLatest(
    async ({ orderType }: PreferenceType) => {
      // What is read before a running save has ended would already be out of date.
      await saving?.catch(() => undefined)
      if (orderType === PRODUCT.appliance) await getApplianceColor()
      return findRecord(orderType)
    },
    (record, { orderType, items }) => {
      stored.value = readAnswers(items, orderType, record?.content ?? {})
      unsaved.value[orderType] = changesFrom(stored.value, changes.value)
    },
  )

  function changeType(type: PreferenceType): void {
    preferenceType.value = type
    stored.value = undefined
    void ask(type)
  }
  changeType(preferenceTypes.find((type) => type.orderType === left?.orderType && isUnsaved(type)) ?? first)

  const { busy, submit: preferenceeditbtn } = useSubmit(async () => {
    if (!answers.value) return
    const type = preferenceType.value
    const sent = answers.value
    const unfinished = unfinishedItem(type.items, sent)
    if (unfinished) {
      page.find(`[data-item="${unfinished.key}"]`)?.scrollIntoView({ block: 'center', behavior: 'smooth' })
      return showToast(`请填写“${unfinished.label}”`)
    }
    saving = save(type, sent)
    await saving
    unsaved.value[type.orderType] = changesFrom(sent, unsaved.value[type.orderType] ?? {})
    if (stored.value && type === preferenceType.value) stored.value = sent
    showToast('保存成功')
  })

  return { preferenceType, answers, changes, isUnsaved, give, loading, changeType, busy, preferenceeditbtn }
}
