import { setStorage } from '@/host'
import { fullCycleStages } from '@/api/fullCycle'
import { type Stage, getStages } from '@/api/stage'
import type { StageList } from '@/common/schedule/useSchedule'
import { PRODUCT } from '@/domain/products'
import type { OrderRecord } from '@/domain/records/order'
import { type CycleOrder, type NamedStage, cycleStageFormat } from '@/domain/schedule'
import { useRootStore } from '@/store/root'
import { useUserStore } from '@/store/user'
import { type Id, isEmpty } from '@/utils/values'

declare module '@/host/storage' {
  interface StorageKeys {
    /** Folder of the photos with which the open aligner case began. */
    cycleImagePathId: string
  }
}

/** One of the treatments that a full-cycle case combines, with its stages, newest first. */
export type StageGroup = CycleOrder & {
  list: NamedStage[]
  /** The case stands at this one of them. */
  current?: NamedStage
}

/** What an aligner case lists: its stages, or its treatments. */
export type CaseStage = Stage | StageGroup

export const isGroup = (stage: CaseStage): stage is StageGroup => 'list' in stage

/** The aligner stages of a case, newest first. */
export function alignerStages(listed: CaseStage[]): Stage[] {
  return listed.flatMap((stage) => {
    if (!isGroup(stage)) return stage
    return stage.orderType === PRODUCT.aligner ? stage.list.map((one) => stageIn(stage, one)) : []
  })
}

/** What is selected of a treatment: one of its stages, else where the case stands, else the newest; itself where it has none. */
export function stageIn(
  { orderType, stageId, name = '', list, current }: StageGroup,
  stage = current ?? list.at(0),
): Stage {
  return { id: Number(stage?.stageId ?? stageId), name: stage?.name ?? name, orderType }
}

/** All stages of a case, of each treatment newest first; itself where it has none. */
export const allStages = (listed: CaseStage[]): Stage[] =>
  listed.flatMap((stage) => {
    if (!isGroup(stage)) return stage
    return stage.list.length ? stage.list.map((one) => stageIn(stage, one)) : stageIn(stage)
  })

const keepImagePath = (oldestFirst: { imagePathId?: string }[]) =>
  setStorage('cycleImagePathId', oldestFirst.find(({ imagePathId }) => imagePathId)?.imagePathId ?? '')

async function listGroups(orderId: Id, currentId?: Id): Promise<StageGroup[]> {
  // Some treatments are named after their order type.
  const [{ data }] = await Promise.all([fullCycleStages(orderId), useUserStore().needAccount()])
  keepImagePath(data)
  return cycleStageFormat(data, useRootStore().orderTypeText).map((group) => ({
    ...group,
    current: group.list.find(({ stageId }) => String(stageId) === String(currentId)),
  }))
}

/**
 * For the schedule of an aligner case. Of several treatments the stage opens at which the case stands, else the newest;
 * with `groupType` that of this treatment.
 */
export function caseStages(knowOrder: () => Promise<Partial<OrderRecord>>, groupType?: number): StageList<CaseStage> {
  /** Where a case of several treatments stands. */
  let current: Id | undefined
  return {
    async list(orderId) {
      // Only the order tells what its stages are. Most cases have one treatment, so nobody waits for it.
      const [{ fullCycle, stageId }, { data }] = await Promise.all([knowOrder(), getStages({ orderId })])
      if (fullCycle) {
        current = isEmpty(stageId) ? data.at(-1)?.id : stageId
        return listGroups(orderId, stageId)
      }
      keepImagePath(data)
      return [...data].reverse()
    },
    stages: allStages,
    opening(stages) {
      const asked = stages.filter(({ orderType }) => orderType === groupType)
      const among = asked.length ? asked : stages
      return among.find(({ id }) => String(id) === String(current)) ?? among.at(0)
    },
  }
}
