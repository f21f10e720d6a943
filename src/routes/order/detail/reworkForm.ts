import type { ReworkForm, ReworkedDenture } from '@/api/appliance'
import type { ProducedGroup } from '@/api/removable'
import { isFullDentureGroup } from '@/domain/removable/fullDenturePrice'
import { jsonList } from '@/utils/jsonList'

/** A restoration that is made again. */
interface ReworkedGroup extends ProducedGroup {
  /** Its jaw: 0 upper, 1 lower. */
  firstIndex: number
  /** Its place in the jaw. */
  index: number
  upRestoreDesign?: number
  downRestoreDesign?: number
}

const LOWEST_OF_LOWER_JAW = 30

const teethOf = ({ missingToothPosition, baseToothPosition }: ReworkedDenture) => ({
  missingWithRepair: missingToothPosition ?? [],
  abutmentTooth: baseToothPosition ?? [],
})

/** A full denture may name no teeth. */
function jawOf(result: ReworkedDenture): number {
  const { missingWithRepair, abutmentTooth } = teethOf(result)
  const teeth = [...missingWithRepair, ...abutmentTooth]
  const isUpper = teeth.length ? teeth.some((tooth) => Number(tooth) < LOWEST_OF_LOWER_JAW) : result.jawType === 1
  return isUpper ? 0 : 1
}

const nameOf = ({ missingWithRepair, abutmentTooth }: Partial<ProducedGroup>) =>
  `${missingWithRepair ?? ''}/${abutmentTooth ?? ''}`

/** What is charged for is shown also where it fits to nothing that was designed. */
const designOf = (result: ReworkedDenture, groups: ProducedGroup[]): ProducedGroup =>
  groups.find((group) => nameOf(group) === nameOf(teethOf(result))) ??
  groups.find(isFullDentureGroup) ??
  teethOf(result)

/** Those of the upper jaw first. */
export function reworkedGroups({
  removableReworkResult,
  imageInfo,
}: Pick<ReworkForm, 'removableReworkResult' | 'imageInfo'>): ReworkedGroup[] {
  const { upRestoreDesign, downRestoreDesign, upRestoreDesignGroup, downRestoreDesignGroup } = imageInfo ?? {}
  return [upRestoreDesignGroup, downRestoreDesignGroup].flatMap((groups, firstIndex) =>
    (removableReworkResult ?? [])
      .filter((result) => jawOf(result) === firstIndex)
      .map((result, index) => ({
        ...designOf(result, groups ?? []),
        firstIndex,
        index,
        upRestoreDesign,
        downRestoreDesign,
        reworkItem: jsonList(result.reworkItem),
        reworkNewItem: jsonList(result.reworkNewItem),
      })),
  )
}
