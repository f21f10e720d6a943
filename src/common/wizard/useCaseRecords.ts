import { hideLoading, showModal } from '@/host'
import { diagnosticDetail, imageDetail } from '@/api/caseCreation'
import { orderBaseInfo } from '@/api/order'
import type { StageKey } from '@/api/stage'
import { type CaseRecords, isSamePatient, recordRules } from '@/domain/records/mergeRecords'
import { deepClone, isEmpty } from '@/utils/values'

type Kind = keyof CaseRecords

/**
 * Each record that a step has shown, in every version that may be stored without a colleague's doing: as it was loaded,
 * and as the step has sent it since without an answer. It is kept with what was typed there.
 */
export type KnownRecords = { [One in Kind]?: CaseRecords[One][] }

/** Who saves. */
interface Step {
  text: string
  /** More was changed there than photos. */
  isTouched: boolean
}

/**
 * The way to the records of a case that others may have open too: each save reads its record anew, and lays over it
 * what the shown step has changed. `asSaved`: the base record in the words in which it is saved.
 */
export function useCaseRecords(
  openCase: () => StageKey,
  asSaved = (order: CaseRecords['base']): CaseRecords['base'] => order,
) {
  let known: KnownRecords = {}
  let waiting: KnownRecords[] = []
  let step: Step = { text: '病例内容', isTouched: true }

  const read: { [One in Kind]: (at: StageKey) => Promise<{ data?: CaseRecords[One] }> } = {
    base: async ({ orderId }) => ({ data: asSaved((await orderBaseInfo({ orderId: orderId! })).data) }),
    diagnosis: diagnosticDetail,
    images: imageDetail,
  }

  /** Empty where nothing is saved. */
  async function stored<One extends Kind>(kind: One): Promise<CaseRecords[One]> {
    if (isEmpty(openCase().orderId)) return {}
    return (await read[kind](openCase())).data ?? {}
  }

  const notesOf = <One extends Kind>(kind: One, records = known) => records[kind] as CaseRecords[One][] | undefined

  /** The latest version stands last, and each of them once. */
  function note<One extends Kind>(kind: One, list: CaseRecords[One][], versions: CaseRecords[One][]): void {
    for (const version of versions) {
      const others = list.filter((one) => !recordRules[kind].isSame(one, version))
      list.splice(0, list.length, ...others, version)
    }
  }

  /**
   * For a step that shows it. Who goes on with what he has typed gets the record to which that belongs; what others have
   * changed since joins it when it is saved.
   */
  async function load<One extends Kind>(kind: One): Promise<CaseRecords[One]> {
    const records = known
    const now = await stored(kind)
    const last = notesOf(kind, records)?.at(-1)
    if (!last) Object.assign(records, { [kind]: [now] })
    // Forms change what they are given, and what they have given.
    return deepClone(last && !recordRules[kind].isSame(last, now) ? last : now)
  }

  async function ask(photo?: string): Promise<boolean> {
    // What was only looked at gives way.
    if (!photo && !step.isTouched) return false
    hideLoading()
    const content = `同事已修改${photo ?? step.text}，是否用您的内容替换？`
    return showModal({ title: '提示', content, cancelText: '保留同事的', confirmText: '替换' })
  }

  async function save<One extends Kind>(
    kind: One,
    record: CaseRecords[One],
    send: (record: CaseRecords[One]) => Promise<unknown>,
  ): Promise<void> {
    const notes = notesOf(kind)
    if (!notes) return void (await send(record))
    const { isSame, merge, carry } = recordRules[kind]
    const own = deepClone(record)
    const answers = new Map<string | undefined, boolean>()
    const askOnce = async (photo?: string) => {
      if (!answers.has(photo)) answers.set(photo, await ask(photo))
      return answers.get(photo)!
    }
    let now: CaseRecords[One]
    let laid: Partial<CaseRecords[One]>
    let answered: number
    do {
      answered = answers.size
      now = await stored(kind)
      // Also where nobody else has saved: the laboratory notes there which parcel the models are in.
      laid = Object.keys(now).length ? await merge({ noted: notes, own, stored: now }, askOnce) : {}
      // A colleague may have saved more while the question stood.
    } while (answers.size > answered)
    const isAlone = !Object.keys(now).length || notes.some((one) => isSame(one, now))

    const saved = [{ list: notes, versions: [{ ...notes.at(-1), ...own }] }]
    // For other steps that wait with something unsaved this is no colleague's change.
    for (const records of waiting) {
      const list = notesOf(kind, records)
      if (list) saved.push({ list, versions: list.map((one) => carry({ noted: notes, own }, one)) })
    }
    // A step sends no more than its own answers: what else is stored there makes no difference.
    if (isAlone || !isSame({ ...now, ...own, ...laid }, now)) {
      for (const { list, versions } of saved) note(kind, list, versions)
      await send({ ...record, ...laid })
    }
    for (const { list, versions } of saved) {
      list.length = 0
      note(kind, list, versions)
    }
  }

  return {
    load,
    save,
    known: () => known,
    /** A save has had no answer, so nobody knows what is stored. */
    areUnanswered: () => Object.values(known).some((notes) => notes.length > 1),
    /** Another step is shown, or the same one again; others wait with what was typed there. */
    begin(order: CaseRecords['base'], again?: KnownRecords, others: KnownRecords[] = []) {
      waiting = others
      // What an older version of the app has kept looks different.
      if (again && Array.isArray(again.base)) return void (known = again)
      const shown = asSaved(deepClone(order))
      known = { base: [shown] }
      // The order was read before they have tried to save.
      for (const { base: [before, ...tried] = [] } of others) {
        const versions = tried.map((own) => recordRules.base.carry({ noted: [before], own }, shown))
        note('base', known.base!, versions)
      }
    },
    /** Before its records are saved. */
    nameStep: (one: Step) => void (step = one),
    /** All that the step has loaded was saved before. */
    areStored: () => Object.values(known).every(([record]) => Object.keys(record).length > 0),
    /** A colleague has changed what the step shows. */
    async haveChanged(): Promise<boolean> {
      const compare = async <One extends Kind>(kind: One) => {
        const shown = notesOf(kind)?.at(-1)
        if (!shown) return true
        const now = await stored(kind)
        return recordRules[kind].isSame(shown, now) && isSamePatient(shown, now)
      }
      return (await Promise.all([compare('base'), compare('diagnosis'), compare('images')])).includes(false)
    },
  }
}
