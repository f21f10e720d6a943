import { hideLoading, showModal } from '@/host'
import { diagnosticDetail, imageDetail } from '@/api/caseCreation'
import { orderBaseInfo } from '@/api/order'
import type { StageKey } from '@/api/stage'
import { type CaseRecords, hasArrived, recordRules } from '@/domain/records/mergeRecords'
import { isEmpty } from '@/utils/values'

type Kind = keyof CaseRecords

/** What a step knows of the case's records. It is kept with what was typed there. */
export interface KnownRecords {
  /** As they were loaded, or as the step has written them since. */
  loaded: Partial<CaseRecords>
  /** Saves that nobody has answered: as the step wrote them, and as they were sent. */
  unanswered: { [One in Kind]?: { own: CaseRecords[One]; sent: CaseRecords[One] } }
}

/** Who saves. */
interface Step {
  text: string
  /** More was changed there than photos. */
  isTouched: boolean
}

/**
 * The way to the records of a case that others may have open too: each save reads its record anew, and lays over it
 * what the shown step has changed.
 */
export function useCaseRecords(openCase: () => StageKey) {
  let known: KnownRecords = { loaded: {}, unanswered: {} }
  let step: Step = { text: '病例内容', isTouched: true }

  const read: { [One in Kind]: () => Promise<CaseRecords[One]> } = {
    base: async () => (await orderBaseInfo({ orderId: openCase().orderId! })).data ?? {},
    diagnosis: async () => (await diagnosticDetail(openCase())).data ?? {},
    images: async () => (await imageDetail(openCase())).data ?? {},
  }

  /** For a step that shows it; empty where nothing is saved. */
  async function load<One extends Kind>(kind: One): Promise<CaseRecords[One]> {
    if (isEmpty(openCase().orderId)) return {}
    const { loaded } = known
    const record = await read[kind]()
    loaded[kind] ??= record
    return record
  }

  async function ask(photo?: string): Promise<boolean> {
    // What was only looked at gives way.
    if (!photo && !step.isTouched) return false
    hideLoading()
    const content = `同事已修改${photo ?? step.text}，是否用您的内容替换？`
    return showModal({ title: '提示', content, cancelText: '保留同事的', confirmText: '替换' })
  }

  /** Returns what is to be sent; nothing where all that is stored holds. */
  async function lay<One extends Kind>(kind: One, own: CaseRecords[One]): Promise<CaseRecords[One] | undefined> {
    const { loaded, unanswered } = known
    const { isSame, merge } = recordRules[kind]
    if (!loaded[kind]) return own
    const now = await read[kind]()
    const lost = unanswered[kind]
    const isOwn = lost && (isSame(now, lost.sent) || hasArrived({ loaded: loaded[kind], own: lost.sent, now }))
    const before = isOwn ? lost.own : loaded[kind]
    if (isSame(now, before) || !Object.keys(now).length) return own
    const merged = await merge({ loaded: before, own, now }, ask)
    return isSame(merged, now) ? undefined : merged
  }

  async function save<One extends Kind>(
    kind: One,
    own: CaseRecords[One],
    send: (record: CaseRecords[One]) => Promise<unknown>,
  ): Promise<void> {
    const { loaded, unanswered } = known
    const sent = await lay(kind, own)
    if (sent) {
      unanswered[kind] = { own, sent } as KnownRecords['unanswered'][One]
      await send(sent)
      delete unanswered[kind]
    }
    // What the others have changed is not in the form.
    loaded[kind] = own
  }

  return {
    load,
    save,
    known: () => known,
    /** Another step is shown, or the same one again. */
    begin(order: CaseRecords['base'], again: KnownRecords = { loaded: {}, unanswered: {} }) {
      known = again
      known.loaded.base ??= order
    },
    saves: (one: Step) => void (step = one),
    /** All that the step has loaded was saved before. */
    areStored: () => Object.values(known.loaded).every((record) => Object.keys(record).length > 0),
    /** A colleague has changed what the step shows. */
    async haveChanged(): Promise<boolean> {
      const { loaded } = known
      const compare = async <One extends Kind>(kind: One) =>
        !loaded[kind] || recordRules[kind].isSame(await read[kind](), loaded[kind])
      return (await Promise.all([compare('base'), compare('diagnosis'), compare('images')])).includes(false)
    },
  }
}
