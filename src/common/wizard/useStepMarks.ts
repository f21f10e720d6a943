import { type Ref, computed, ref, watch } from 'vue'

/** A step in the header: 0 not judged yet, 1 complete, 2 incomplete. */
export interface StepMark<Name extends string = string> {
  name: Name
  text: string
  status: 0 | 1 | 2
}

/** How complete each step of a wizard is. */
export function useStepMarks<Name extends string>(
  rows: Readonly<Ref<{ name: Name; text: string }[]>>,
  step: Readonly<Ref<Name | undefined>>,
) {
  const judged = ref<Partial<Record<string, boolean>>>({})
  const forget = () => void (judged.value = {})

  // Other steps ask other things. The rows may need what the page sets up after this.
  watch(() => step.value && rows.value.map(({ name }) => name).join(), forget)

  const marks = computed(() =>
    rows.value.map(({ name, text }): StepMark<Name> => {
      const isComplete = judged.value[name]
      return { name, text, status: isComplete === undefined ? 0 : isComplete ? 1 : 2 }
    }),
  )

  function judge(isComplete: boolean, name: string | undefined = step.value): void {
    if (name) judged.value = { ...judged.value, [name]: isComplete }
  }

  return { marks, judge, forget }
}
