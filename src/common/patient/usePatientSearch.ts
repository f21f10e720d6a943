import { promiseTimeout, useTimeoutFn } from '@vueuse/core'
import { type Ref, onBeforeUnmount, ref, shallowRef, watch } from 'vue'
import { type Patient, getPatient, getPatientAllInfo } from '@/api/patient'
import { useLatest } from '@/utils/latest'
import type { usePatient } from './usePatient'

const TYPED = 500
/** The tap that leaves a field reaches its goal before the list lies over it. */
const TAPPED = 100
/** So long whoever goes on waits for a search that may be lost. */
const PATIENCE = 3000

/**
 * Finds the clinic's patients while a name is typed, and shows them once its field is left. What is found later waits
 * until nothing is being written, so the list never comes between the user and his words, nor over an open sheet.
 */
export function usePatientSearch(
  isWriting: () => boolean,
  sheetIsOpen: Readonly<Ref<boolean>>,
  { patientForm, held, choose }: Pick<ReturnType<typeof usePatient>, 'patientForm' | 'held' | 'choose'>,
) {
  /** Not shown yet. */
  let found: Patient[] = []
  const patientList = shallowRef<Patient[]>([])
  const showPatientPopup = ref(false)

  /** Returns whether there is anybody to choose. */
  function offer(): boolean {
    if (!found.length) return false
    patientList.value = found
    found = []
    return (showPatientPopup.value = true)
  }
  const { start: fieldLeft } = useTimeoutFn(() => sheetIsOpen.value || offer(), TAPPED, { immediate: false })
  watch(sheetIsOpen, (open) => open || fieldLeft())

  /** The name whose search was answered last. What is typed anew, or was lost, is still to be sought. */
  let sought = ''
  const { ask, forget, loading } = useLatest(
    (condition: string) => getPatientAllInfo({ condition, pageNum: 1, pageSize: 10, whetherPage: true }),
    ({ data }, name) => {
      sought = name
      // Who is chosen already needs no choice.
      found = data.list.filter(({ patientId }) => patientId !== held.value?.record.patientId)
      if (!isWriting()) fieldLeft()
    },
  )
  let running: Promise<void> | undefined
  const begin = (name: string) => (running = ask(name))
  const pause = useTimeoutFn((name: string) => void begin(name), TYPED, { immediate: false })

  /** Nobody knows yet who bears the name: it came with a scan, or its search was lost. */
  function isUnsought(): boolean {
    return ![held.value?.record.name, sought, ''].includes(patientForm.value.patientName.trim())
  }

  function stop(): void {
    pause.stop()
    forget()
    found = []
    running = undefined
  }

  function search(name: string): void {
    stop()
    sought = ''
    if (name.trim()) pause.start(name.trim())
  }

  /** For whoever goes on as soon as he has typed the name. A lost search holds nothing up. */
  async function finish(name: string): Promise<void> {
    if (pause.isPending.value || (isUnsought() && !loading.value)) {
      pause.stop()
      void begin(name.trim())
    }
    await Promise.race([running, promiseTimeout(PATIENCE)]).catch(() => undefined)
  }

  /** The list stays open until the chosen patient's record is here; closing it takes the choice back. */
  const choice = useLatest(
    (patientId: string) => getPatient({ patientId }),
    ({ data }) => {
      showPatientPopup.value = false
      choose(data)
    },
  )
  watch(showPatientPopup, (open) => open || choice.forget())

  onBeforeUnmount(() => {
    stop()
    choice.forget()
  })

  return {
    patientList,
    showPatientPopup,
    search,
    finish,
    stop,
    offer,
    /** Whoever bears the name is still to be offered, or the user has not answered. */
    isAsking: () => isUnsought() || found.length > 0 || showPatientPopup.value,
    /** Goes on with a name that was typed before the page was thrown away, or another step shown. */
    resume(wasAsking?: boolean): void {
      const name = patientForm.value.patientName.trim()
      if (!wasAsking) sought = name
      else if (isUnsought()) pause.start(name)
    },
    fieldLeft,
    choose: choice.ask,
    choosing: choice.loading,
  }
}
