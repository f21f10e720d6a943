import { computed, nextTick, reactive, ref, shallowRef } from 'vue'
import { showToast, usePage } from '@/host'
import { type DiagnosisInfo, type DiagnosisKey, newDiagnosis } from '@/domain/diagnosis/record'
import type { ToothMark, ToothRecord } from '@/domain/teeth/toothChart'
import { type Opened, giveAnswer, takeBack } from './answers'
import { type CaseSeries, fitToSeries } from './series'
import { toggleGap, toggleTooth } from './toothMarks'

/** The answers of the diagnosis form, and everything that changes them. */
export function useDiagnosisForm(ofCase: () => CaseSeries) {
  const page = usePage()

  const answers = ref<DiagnosisInfo>(newDiagnosis())
  /** Apart from the habits, which stay ticked while the answer is no. */
  const hasBadHabit = ref<boolean | null>(null)
  const given = computed<DiagnosisInfo>(() =>
    hasBadHabit.value === false ? { ...answers.value, badHabit: [0] } : answers.value,
  )

  const series = computed(ofCase)
  const info = computed(() => fitToSeries(given.value, series.value))

  /** The sub-question that is being asked. */
  const opened = shallowRef<Opened>()

  function setAnswers(stored: DiagnosisInfo): void {
    const habits = stored.badHabit
    hasBadHabit.value = habits.length ? !habits.includes(0) : null
    answers.value = { ...stored, badHabit: habits.filter((habit) => habit !== 0) }
  }

  function showPlan(): void {
    void nextTick(() => page.find('[data-field="plan"]')?.scrollIntoView({ block: 'start' }))
  }

  function checkboxChange(value: unknown, key: string): void {
    opened.value = giveAnswer(answers.value, key as DiagnosisKey, value)
    if (key === 'design') showPlan()
  }

  const changeBadHabit = (has: boolean) => void (hasBadHabit.value = has)

  function toothChange(_: ToothRecord, row: number, place: number, mark: ToothMark): void {
    toggleTooth(answers.value, row, place, mark)
  }

  function clearanceChange(tooth: ToothRecord, column: number, jaw: 'top' | 'bottom'): void {
    const { willTarget } = info.value
    if (willTarget === null) showToast('请先选中计划矫治牙颌')
    else toggleGap(answers.value.dental, willTarget, tooth, column, jaw)
  }

  /** Answers on which no others depend. */
  function takeAnswers(some: Partial<DiagnosisInfo>): void {
    Object.assign(answers.value, some)
  }

  /** Without answers the sub-question was dismissed. */
  function closeSubQuestion(subAnswers?: Partial<DiagnosisInfo>): void {
    if (subAnswers) takeAnswers(subAnswers)
    else if (opened.value) takeBack(answers.value, opened.value)
    opened.value = undefined
  }

  const form = reactive({
    info,
    series,
    hasBadHabit,
    opened,
    checkboxChange,
    changeBadHabit,
    toothChange,
    clearanceChange,
    takeAnswers,
    closeSubQuestion,
  })
  return { form, given, setAnswers }
}

export type DiagnosisForm = ReturnType<typeof useDiagnosisForm>['form']
