import { type Ref, provide, toRaw } from 'vue'
import { onBackPress, showModal, usePage } from '@/host'
import { type Answer, RequestFailed } from '@/api/requst'
import { type TypedImages, useImageRecord } from '@/common/photos/useImageRecord'
import { leavingKey } from '@/common/photos/useLeaveQuestion'
import { withPickUpWish } from '@/domain/models/pickUp'
import type { ImageRecord } from '@/domain/records/image'
import { useSubmit } from '@/utils/submit'
import { isEmpty } from '@/utils/values'
import { sendCase } from './sendCase'
import { toDetail } from './submitted'
import type { Awaitable } from './casePage'
import type { OpenCase } from './useOpenCase'
import { useStep } from './useStep'
import type { LoadState } from './useStepLoad'

/** The page's side of a request; `RequestPage` draws it. */
export interface RequestForm {
  readonly state: Readonly<Ref<LoadState>>
  reload(): Promise<void>
  readonly busy: Readonly<Ref<boolean>>
  submit(): Promise<void>
  goBack(): Promise<void>
}

interface Request<Answers> {
  /** What the page needs beside the case. */
  load?: () => Promise<unknown>
  /** It corrects the data of the open stage, beside which other treatments of a full-cycle case go on. */
  isCorrection?: boolean
  /** The stage has a record already, which is changed: the answers in it. */
  stored?: (record: ImageRecord) => Partial<Answers>
  /** What must be there, in the order in which it is asked for; `at` names a `data-field`. */
  needed?: () => Awaitable<{ isGiven: boolean; text: string; at: string }[]>
  /** Looks once more before the try is noted, and refuses what must not be sent. */
  settle?: () => Promise<void>
  /** Gets photos and models; the answers are the page's. */
  send: (images: ImageRecord) => Promise<Answer>
  /** False where an order takes several such requests. */
  isFinal?: boolean
  /** Told once the laboratory has the request; '' where the page tells it. */
  done?: string
  /** Leads on then; else the user sees the order. */
  sent?: () => unknown
  /** There is something to send, so that who goes back is asked about it. Gets photos and models, as `send` does. */
  entered?: (images: ImageRecord) => boolean
}

interface Typed<Answers> {
  answers: Answers
  images: TypedImages
}

/** Whoever says no finds it as he has left it. */
const askToSend = () =>
  showModal({ title: '提示', content: '尚未提交，是否现在提交？', cancelText: '不提交', confirmText: '提交' })

/**
 * What a dentist asks of the laboratory on one page. `answers` is the page's reactive form; its photo block and its
 * model block get `request.images`.
 */
export function useRequest<Answers extends object>(openCase: OpenCase, answers: Answers, request: Request<Answers>) {
  const page = usePage()
  // The next new order begins empty.
  if (isEmpty(page.query.orderId)) provide(leavingKey, { leave: page.navigateBack })
  const images = useImageRecord(openCase, { whole: () => ({ ...ownImages(), ...toRaw(answers) }) })
  let isFilled = false

  const { state, reload, refuse } = useStep({
    async load(typed?: Typed<Answers>) {
      await Promise.all([openCase.ready(), request.load?.()])
      if (isEmpty(openCase.orderId)) throw new RequestFailed('no order')
      await fill(typed)
    },
    typed: (): Typed<Answers> => ({ answers: toRaw(answers), images: images.typed() }),
  })
  images.follow(reload)

  const take = (from: object) =>
    Object.assign(answers, Object.fromEntries(Object.entries(from).filter(([name]) => name in answers)))

  /** What the upload page brings back; at first what was typed before a reload, or what is stored. */
  async function fill(typed?: Typed<Answers>): Promise<void> {
    const parked = await images.parked()
    if (isFilled) return
    // Photos that were handed over while they were on their way have arrived since.
    if (parked) take(typed?.answers ?? parked)
    else if (typed || request.stored) {
      // What the case holds is no part of a new request.
      const record = await images.load(typed?.images, request.stored ? undefined : {})
      take(typed?.answers ?? request.stored!(record ?? {}))
    }
    isFilled = true
  }

  /** The blocks alone: what else the stage's record holds is no part of the request. */
  function ownImages(): ImageRecord {
    const { photos, models } = images.typed()
    const { modelLists = [], ...fields } = models ?? {}
    return {
      ...fields,
      imageInfoList: [...(photos?.imageList ?? []), ...modelLists],
      imagePathId: photos?.imagePathId,
      orderId: openCase.orderId,
      stageId: openCase.stageId,
    }
  }

  const { busy, submit } = useSubmit(async () => {
    // Models that were just added are still on their way.
    if (state.value !== 'ready') await reload()
    const missing = (await request.needed?.())?.find(({ isGiven }) => !isGiven)
    if (missing) return refuse(missing.text, missing.at)
    await images.read(true)
    const blocks = ownImages()
    const { models, ...photos } = images.typed()
    const wish = { ...photos, models: models && withPickUpWish(models), ...toRaw(answers) }
    const { isCorrection, isFinal, done } = request
    const stageId = (isCorrection && openCase.stageId) || undefined
    await request.settle?.()
    await sendCase(openCase, { stageId, wish, send: () => request.send(blocks), isFinal, done })
    await (request.sent ? request.sent() : toDetail(page, openCase))
  })

  /** While it is being sent nobody has to wait: the try is noted. */
  const asks = () => !busy.value && Boolean(request.entered?.(ownImages()))

  async function goBack(): Promise<void> {
    if (asks() && (await askToSend())) return submit()
    await page.goBack(page.navigateBack)
  }

  onBackPress(() => {
    if (!asks()) return false
    void goBack()
    return true
  })

  return { state, reload, busy, submit, goBack, images }
}
