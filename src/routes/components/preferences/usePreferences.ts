import { ref, shallowRef } from 'vue'
import { showToast } from '@/host'
import { brandList } from '@/api/caseCreation'
import { preference, preferenceedit } from '@/api/preference'
import { type Answers, readAnswers, writeAnswers } from '@/domain/preferences/answers'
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
  const content = JSON.stringify({ ...chosen, scanRod: record?.content.scanRod })
  // A first record has an empty id, that of appliances none at all.
  const id = orderType === PRODUCT.appliance ? undefined : ''
  await preferenceedit({ preferences: [{ id, ...record, orderType, content }] })
}

/** The clinic's preferences for one kind of case at a time. */
export function usePreferences(first: PreferenceType) {
  const preferenceType = shallowRef(first)
  /** Absent until the clinic's record has loaded. */
  const answers = ref<Answers>()
  /** As they are stored. */
  let stored = ''
  const isChanged = () => answers.value && JSON.stringify(answers.value) !== stored

  let left: { orderType: OrderType; answers: Answers } | undefined
  left = useKept('answers', () =>
    isChanged() ? { orderType: preferenceType.value.orderType, answers: answers.value! } : left,
  )

  let saving: Promise<void> | undefined

  const { loading, ask } = useLatest(
    async ({ orderType }: PreferenceType) => {
      // What is read before a running save has ended would already be out of date.
      await saving?.catch(() => undefined)
      if (orderType === PRODUCT.appliance) await getApplianceColor()
      return findRecord(orderType)
    },
    (record, { orderType, items }) => {
      const read = readAnswers(items, orderType, record?.content ?? {})
      stored = JSON.stringify(read)
      answers.value = left?.orderType === orderType ? left.answers : read
      left = undefined
    },
  )

  function changeType(type: PreferenceType): void {
    preferenceType.value = type
    answers.value = undefined
    void ask(type)
  }
  changeType(preferenceTypes.find(({ orderType }) => orderType === left?.orderType) ?? first)

  const { busy, submit: preferenceeditbtn } = useSubmit(async () => {
    if (!answers.value) return
    const sent = JSON.stringify(answers.value)
    saving = save(preferenceType.value, answers.value)
    await saving
    stored = sent
    showToast('保存成功')
  })

  return { preferenceType, answers, loading, changeType, busy, preferenceeditbtn }
}
