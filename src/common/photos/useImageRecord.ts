import { type Ref, type ShallowRef, onActivated, onDeactivated, onScopeDispose, shallowRef, watch } from 'vue'
import { onShow, usePage } from '@/host'
import { queryOrderTemp } from '@/api/caseCreation'
import { isRefusal } from '@/api/requst'
import type { Awaitable } from '@/common/wizard/casePage'
import type { OpenCase } from '@/common/wizard/useOpenCase'
import { readRemark } from '@/domain/denture/produceRemark'
import type { FormerModels, ModelRecord } from '@/domain/models/modelRecord'
import { isOfModels } from '@/domain/models/modelSets'
import type { ImageRecord } from '@/domain/records/image'
import { useDesignStore } from '@/store/design'
import { Refused, refuse } from '@/utils/submit'
import { isEmpty } from '@/utils/values'
import type { PhotoRecord } from './usePhotoBoard'
import type { PendingPhoto, WaitingPhoto } from './usePhotoUploads'

type CaseKey = Pick<OpenCase, 'orderId' | 'stageId' | 'readImages'>

/** A step's own share of the record, which other steps save to as well. */
export interface TypedImages {
  photos?: PhotoRecord
  /** Photos on their way. */
  waiting?: WaitingPhoto[]
  models?: ModelRecord
  formerModels?: FormerModels
}

interface PhotoBlock {
  setImageInfo: (record: ImageRecord) => void
  /** Refuses while photos are left that could not be sent. */
  getUploadData: () => Promise<PhotoRecord>
  /** What has arrived so far. */
  storedPhotos: () => PhotoRecord
  pointAt?: (photo: string) => void
  uploads: { pending: Readonly<Ref<PendingPhoto[]>>; take: (noted: WaitingPhoto[]) => void }
}

export interface ModelBlock {
  setModelInfo: (record: ImageRecord) => void
  /** Refuses what cannot be saved. */
  getUploadData: (check: boolean) => ModelRecord
  /** What is chosen at the moment, fit to be saved or not. */
  givenModels: () => ModelRecord
}

interface StepImages {
  /** The photos that "下一步" asks for, each with what to say without it. */
  required?: Record<string, string>
  /** What the upload page gets, where the step has fields of its own. */
  whole?: (images: ImageRecord) => Awaitable<ImageRecord>
}

export type CaseImages = ReturnType<typeof useImageRecord>

/**
 * The image record in a step's photo block and model block, which join it by themselves; either may be missing, or
 * come and go.
 *
 *     const images = useImageRecord(openCase, { required })
 *     const { reload } = useStep({ load: …images.load(typed), typed: images.typed, answers: images.read })
 *     images.follow(reload)
 *     <ImageUpload :images="images" />
 *
 * A step lays its own fields over what `read` gives.
 */
export function useImageRecord(openCase: CaseKey, { required = {}, whole = (images) => images }: StepImages = {}) {
  const design = useDesignStore()
  const photos = shallowRef<PhotoBlock>()
  const models = shallowRef<ModelBlock>()
  const loaded = shallowRef<ImageRecord>()
  /** On their way when the page was thrown away; the photo block sends them on. */
  let noted: WaitingPhoto[] = []
  /** The model block's own; it waits with the step. */
  const formerModels: FormerModels = {}

  /** For a block's set-up. One that `KeepAlive` puts aside takes no part until it is back. */
  function join<Block>(place: ShallowRef<Block | undefined>, block: Block, fill: (record: ImageRecord) => void): void {
    const enter = () => (place.value = block)
    const leave = () => (place.value = undefined)
    enter()
    onActivated(enter)
    onDeactivated(leave)
    onScopeDispose(leave)
    // At once: what is saved right after the load must not be the empty block.
    watch(loaded, (record) => record && fill(record), { immediate: true, flush: 'sync' })
  }

  let left = false
  onScopeDispose(() => (left = true))

  async function broughtBack(code: string): Promise<ImageRecord | undefined> {
    try {
      return (await queryOrderTemp({ orderId: openCase.orderId!, code })).data
    } catch (error) {
      // A lost connection comes back; what the back-end refuses is gone.
      if (!isRefusal(error)) throw error
    }
  }

  /** What the step held when it left for the upload page, with the models from there. */
  async function parked(typed?: TypedImages): Promise<ImageRecord | undefined> {
    if (!loaded.value) Object.assign(formerModels, typed?.formerModels)
    const { tempCode } = design
    if (isEmpty(tempCode)) return undefined
    const record = await broughtBack(tempCode)
    // The step's next visit takes it up.
    if (left) return undefined
    design.STATE_CHANGES({ tempCode: undefined })
    if (record) loaded.value = record
    return record
  }

  /**
   * What the upload page brought, else what was typed, else what is stored, or `before` in its place. Blocks that are
   * filled stay as they are.
   */
  async function load(typed?: TypedImages, before?: ImageRecord): Promise<ImageRecord | undefined> {
    const record = await parked(typed)
    if (record || loaded.value) return record
    const saved = before ?? (await openCase.readImages())
    noted = [...(typed?.waiting ?? [])]
    return (loaded.value = typed ? compose(saved, typed) : saved)
  }

  function compose(before: ImageRecord, { photos, models }: TypedImages): ImageRecord {
    const files = before.imageInfoList ?? []
    const { imageList, imagePathId } = photos ?? {
      imageList: files.filter((file) => !isOfModels(file)),
      imagePathId: before.imagePathId,
    }
    const { modelLists, ...modelFields } = models ?? { modelLists: files.filter(isOfModels) }
    // The model block knows the scan rod alone; the dentist's own words stand before it.
    const words = models && readRemark(before.produceRemark).produceRemark
    return {
      ...before,
      ...modelFields,
      ...(models && { produceRemark: words + models.produceRemark }),
      imageInfoList: [...imageList, ...modelLists],
      imagePathId,
      orderId: openCase.orderId,
      stageId: openCase.stageId,
    }
  }

  function typed(): TypedImages {
    const { storedPhotos, uploads } = photos.value ?? {}
    const waiting = uploads?.pending.value.map(({ path, target }) => ({ path, target }))
    return {
      photos: storedPhotos?.(),
      ...(waiting?.length && { waiting }),
      models: models.value?.givenModels(),
      ...(Object.values(formerModels).some(({ length }) => length) && { formerModels }),
    }
  }

  function demandPhotos(): void {
    const { photos: own, waiting = [] } = typed()
    const there = [...(own?.imageList ?? []).map(({ photoName }) => photoName), ...waiting.map(({ target }) => target)]
    const missing = Object.keys(required).find((name) => !there.includes(name))
    if (!missing) return
    photos.value?.pointAt?.(missing)
    refuse(required[missing])
  }

  async function read(check: boolean): Promise<ImageRecord> {
    // Nobody waits for his photos to hear what is missing.
    if (check) {
      demandPhotos()
      models.value?.getUploadData(check)
    }
    const ownPhotos = await photos.value?.getUploadData()
    // Photos and models have gone with the page; nothing is saved or sent without them.
    if (left) throw new Refused()
    if (check) demandPhotos()
    return compose(loaded.value ?? {}, { photos: ownPhotos, models: models.value?.getUploadData(check) })
  }

  /** Loads the step again when the upload page has added models. In a partner's app this page is never hidden. */
  function follow(reload: () => Promise<void>): void {
    const { isShown } = usePage()
    const takeUp = () => void (isShown() && !isEmpty(design.tempCode) && reload())
    onShow(takeUp)
    watch(() => design.tempCode, takeUp)
  }

  return {
    openCase,
    formerModels,
    isRequired: (photo: string) => photo in required,
    load,
    parked,
    read,
    /** For the upload page, which adds models to it. */
    whole: async () => whole(await read(false)),
    follow,
    /** What the blocks hold, fit to be saved or not. */
    typed,
    holdPhotos: (block: PhotoBlock) =>
      join(photos, block, (record) => {
        block.setImageInfo(record)
        block.uploads.take(noted.splice(0))
      }),
    holdModels: (block: ModelBlock) => join(models, block, block.setModelInfo),
  }
}
