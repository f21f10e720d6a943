import { onBeforeUnmount, ref, shallowRef, watch } from 'vue'
import { type Patient, getPatient, getPatientAllInfo } from '@/api/patient'
import { useLatest } from '@/utils/latest'

const TYPED = 500

/**
 * Finds the clinic's patients while a name is typed. An answer counts only as long as nothing else was typed,
 * so the list never comes between the user and what they are writing.
 */
export function usePatientSearch(chosen: (patient: Patient) => void) {
  const patientList = shallowRef<Patient[]>([])
  const showPatientPopup = ref(false)
  let pause: ReturnType<typeof setTimeout> | undefined
  /** Whoever has closed the list goes on typing without it, until he begins another name. */
  let isDone = false

  const { ask, forget } = useLatest(
    (condition: string) => getPatientAllInfo({ condition, pageNum: 1, pageSize: 10, whetherPage: true }),
    ({ data }) => {
      patientList.value = data.list
      showPatientPopup.value = data.list.length > 0
    },
  )

  function stop(): void {
    clearTimeout(pause)
    forget()
  }

  function search(name: string): void {
    stop()
    if (!name.trim()) isDone = false
    else if (!isDone) pause = setTimeout(() => void ask(name.trim()), TYPED)
  }

  /** The list stays open until the chosen patient's record is here; closing it takes the choice back. */
  const choice = useLatest(
    (patientId: string) => getPatient({ patientId }),
    ({ data }) => {
      showPatientPopup.value = false
      chosen(data)
    },
  )
  watch(showPatientPopup, (open) => {
    if (open) return
    isDone = true
    choice.forget()
  })

  onBeforeUnmount(() => {
    stop()
    choice.forget()
  })

  return { patientList, showPatientPopup, search, stop, choose: choice.ask, choosing: choice.loading }
}
