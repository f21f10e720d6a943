import type { ImageRecord } from '@/domain/records/image'
import { toRecord } from '@/utils/records'
import { type Id, isNoEmpty } from '@/utils/values'
import { type ScanRecord, MAILED, UPLOADED, kindOfScan } from './kinds'
import type { ModelSets } from './modelSets'

/** How the target bite of a child's case is supplied; -1 when it is not. */
function targetKind({ scanOrderInfo_Target }: ImageRecord): number {
  const scan = toRecord(scanOrderInfo_Target) as ScanRecord | undefined
  if (!scan) return -1
  return (scan.scanType ?? -1) < 0 ? UPLOADED : (kindOfScan(scan) ?? -1)
}

interface Upload {
  orderId: Id
  stageId?: Id | null
  flow: string
  stepNum: number
  /** Under which the step is parked. */
  code: string
  GMF: boolean
  modelCheckedTarget?: number
  page: { route: string; query: Record<string, string> }
}

/** What the model-upload page learns about the case and about the page that it leads back to. */
export function uploadParams(upload: Upload, { order, GMF }: ModelSets, step: ImageRecord): Record<string, unknown> {
  const { orderId, stageId, flow, stepNum, code, modelCheckedTarget, page } = upload
  return {
    orderId,
    stageId,
    orderType: flow,
    modelTarget: targetKind(step),
    modeGMF: upload.GMF && !GMF.kinds.includes(MAILED) ? 1 : 0,
    ...Object.fromEntries(Object.entries(page.query).filter(([, value]) => isNoEmpty(value))),
    // The page may have been opened at another step.
    stepNum,
    route: page.route,
    code,
    modelChecked: order.kinds.join(','),
    modelChecked_GMF: GMF.kinds.join(','),
    modelCheck_target: modelCheckedTarget,
  }
}
