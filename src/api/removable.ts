import type { DesignGroup, ImageRecord } from '@/domain/records/image'
import type { ReworkReason } from '@/domain/records/requirement'
import type { Restoration } from '@/domain/removable/restorationLines'
import type { Id } from '@/utils/values'
import type { ReworkForm } from './appliance'
import { path, tayuline } from './areas'
import type { Acceptance } from './denture'

/** A restoration as it was produced. */
export interface ProducedGroup extends DesignGroup {
  warrantyPeriod?: unknown
  reworkNewItem?: ReworkReason[]
  /** To be made again, and why. */
  checked?: boolean
  reworkItem?: ReworkReason[]
}

export interface RemovableProduct extends Omit<ImageRecord, 'upRestoreDesignGroup' | 'downRestoreDesignGroup'> {
  upRestoreDesignGroup?: ProducedGroup[]
  downRestoreDesignGroup?: ProducedGroup[]
}

export const removableProductInfo = (orderId: Id) =>
  tayuline.get<RemovableProduct | undefined>(path`/removable/productInfo/${orderId}`)

export interface ReworkTeeth {
  orderId: Id
  stageId?: Id
  abutmentTooth: number[]
  missingWithRepair: number[]
}

export const removableReworkItem = (data: ReworkTeeth) => tayuline.postList<ReworkReason>('/removable/reworkItem', data)

export const removableDentureordercheck = (data: Acceptance) =>
  tayuline.post(path`/removable/check/${data.imageInfo.orderId}`, data)

export const confirmReworkOrder = (dataId: Id) => tayuline.get<ReworkForm>(path`/removable/reworkOrder/${dataId}`)

/** The restorations of an order. */
export const queryBracketDetail = (orderId: Id) =>
  tayuline.getList<Restoration>(path`/removable/bracketDetail/${orderId}`)

/** The try-in fits; or not, and each restoration tells whether it does. */
export interface TryVerdict {
  checkStatus: boolean
  /** JSON text. */
  result?: string
  reason?: string
  /** Photos, joined by ";". */
  image?: string
}

export const tryCheck = (data: TryVerdict, orderId: Id) => tayuline.post(path`/removable/tryCheck/${orderId}`, data)
