import { shallowReactive } from 'vue'
import { type Progress, type ProgressEvent, type Stage, getStages, orderDetail } from '@/api/stage'
import { type Id, isEmpty } from '@/utils/values'

/** The stages of an order and the progress of the selected one, for everything on a page. */
export interface Schedule<Listed = Stage> {
  /** Newest first. */
  stages: Listed[]
  stage?: Stage
  /** The selected stage is the one that the order began with. */
  firstStage: boolean
  /** Absent until the answer for the selected stage has come. */
  detail?: Progress
  /** The events of `detail`, newest first, with the current state on top. */
  events?: ProgressEvent[]
  state: 'loading' | 'failed' | 'ready'
  /** Stages, then the progress of the selected one; of the newest, where others have come since. */
  load(): Promise<void>
  select(stage: Stage): Promise<void>
  /** The progress of the selected stage. */
  reload(): Promise<void>
}

/** What a load lists, the stages in it, and which of some stages opens by itself. */
export interface StageList<Listed> {
  list: (orderId: Id) => Promise<Listed[]>
  stages: (listed: Listed[]) => Stage[]
  opening: (stages: Stage[]) => Stage | undefined
}

const ownStages: StageList<Stage> = {
  list: async (orderId) => [...(await getStages({ orderId })).data].reverse(),
  stages: (stages) => stages,
  opening: ([newest]) => newest,
}

export function newestFirst({ states, status, batch, createTime, remark, existNoPay }: Progress): ProgressEvent[] {
  const current = { batch, createTime, remark, existNoPay, status } as ProgressEvent
  return [...(states ?? []), ...(status ? [current] : [])].reverse()
}

export function useSchedule<Listed = Stage>(
  orderId: () => Id | undefined,
  { list, stages: stagesOf, opening }: StageList<Listed> = ownStages as unknown as StageList<Listed>,
): Schedule<Listed> {
  /** Counted, so that only the newest question is answered. */
  let questions = 0
  let lists = 0
  let taps = 0
  /** The stages have come since they were last asked for. */
  let listed = false

  /** One that has begun since opens; in place of one that was withdrawn, another one of its treatment. */
  function stageAmong(all: Stage[], begun: Stage[]): Stage | undefined {
    const { stage } = schedule
    if (begun.length) return opening(begun)
    if (!stage || all.some(({ id }) => id === stage.id)) return stage
    return opening(all.filter(({ orderType }) => orderType === stage.orderType)) ?? opening(all)
  }

  /** While it works, nothing of the stage before is left to see or to tap. */
  async function ask(work: (isNewest: () => boolean) => Promise<void>): Promise<void> {
    const mine = ++questions
    const isNewest = () => mine === questions
    Object.assign(schedule, { detail: undefined, events: undefined, state: 'loading' })
    try {
      await work(isNewest)
    } catch (error) {
      if (isNewest()) schedule.state = 'failed'
      throw error
    }
  }

  const loadProgress = (stage: Stage) =>
    ask(async (isNewest) => {
      const { data } = await orderDetail({ orderId: orderId(), stageId: stage.id })
      if (isNewest()) Object.assign(schedule, { detail: data, events: newestFirst(data), state: 'ready' })
    })

  const load = () =>
    ask(async (isNewest) => {
      const order = orderId()
      if (isEmpty(order)) return void (schedule.state = 'ready')
      const mine = ++lists
      const before = taps
      listed = false
      const stages = await list(order)
      if (mine !== lists || order !== orderId()) return
      listed = true
      const known = stagesOf(schedule.stages).map(({ id }) => id)
      const all = stagesOf(stages)
      const begun = all.filter(({ id }) => !known.includes(id))
      schedule.stages = stages
      if (taps !== before) return
      schedule.stage = stageAmong(all, begun)
      if (schedule.stage) await loadProgress(schedule.stage)
      else if (isNewest()) schedule.state = 'ready'
    })

  const schedule: Schedule<Listed> = shallowReactive({
    stages: [],
    get firstStage() {
      const oldest = this.stages.at(-1) as { id?: Id } | undefined
      return !isEmpty(this.stage?.id) && oldest?.id === this.stage.id
    },
    state: 'loading',
    load,
    select(stage) {
      taps++
      schedule.stage = stage
      return loadProgress(stage)
    },
    reload: () => (listed && schedule.stage ? loadProgress(schedule.stage) : load()),
  })
  return schedule
}
