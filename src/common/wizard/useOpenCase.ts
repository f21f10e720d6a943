import { shallowReactive, watch } from 'vue'
import { getStorage, onShow, onUnload, removeStorage, setStorage, usePage } from '@/host'
import { type BaseInfo, type DiagnosisBody, brandList, imageSave, saveBaseInfo, saveInfo } from '@/api/caseCreation'
import { orderBaseInfo } from '@/api/order'
import { unlessRefused } from '@/api/requst'
import { payRecord } from '@/api/stage'
import { readQuickChoice } from '@/common/caseEntry/quickChoice'
import { caseSeries } from '@/common/series/caseSeries'
import { type RecentUsed, setRecentUsedList } from '@/domain/order/recentUsed'
import { type OrderType, PRODUCT } from '@/domain/products'
import type { Brand } from '@/domain/records/brand'
import type { DiagnosisRecord } from '@/domain/records/diagnosis'
import type { ImageRecord } from '@/domain/records/image'
import type { OrderExtra, OrderRecord } from '@/domain/records/order'
import { useDesignStore } from '@/store/design'
import { useKept } from '@/utils/kept'
import { type Id, isEmpty } from '@/utils/values'
import { closeCase } from './leaveWizard'
import { makeDraft } from './makeDraft'
import { useCaseRecords } from './useCaseRecords'

interface CaseKind {
  orderType: OrderType
  /** The entry in the list of recent products; later stages have none. */
  recent?: () => Omit<RecentUsed, 'orderType'>
  /** Gets a number for the order before anything is saved, where products are chosen before the patient. */
  newNumber?: () => Promise<{ data: string }>
  /** By what the case's series is saved, where it may come back by another name. */
  seriesKey?: (order: Partial<OrderRecord>) => Id | undefined
}

/** What a reload would forget of a case before it is saved. */
interface Unsaved {
  orderId: string | null
  brandId?: number
  brandSerie: string
}

const PAID = 1

/** Beside an order stands whether its plan is paid. All other products have pay sheets only. */
const BY_PLAN: readonly OrderType[] = [PRODUCT.aligner, PRODUCT.child]

const given = (id: string | null | undefined) => (isEmpty(id) ? undefined : id)

export type OpenCase = ReturnType<typeof useOpenCase>

/**
 * The case that a page has open, and the way to its records. A page that sets `orderId` and `stageId` to null begins
 * a new case; a series that a step chooses goes with the next base record.
 */
export function useOpenCase({ orderType, recent, newNumber, seriesKey }: CaseKind) {
  const page = usePage()
  const { query } = page

  let left = useKept('case', (): Unsaved | undefined => {
    const { orderId, brands, brand, series } = openCase
    return brands.length ? { orderId, brandId: brand?.id, brandSerie: series } : left
  })
  const orderId = given(query.orderId) ?? given(left?.orderId) ?? null
  if (left?.orderId !== orderId) left = undefined

  const records = useCaseRecords(
    () => openCase,
    (order) => {
      const key = seriesKey?.(order as Partial<OrderRecord>)
      return key === undefined ? order : { ...order, brandSerie: String(key) }
    },
  )

  const openCase = shallowReactive({
    orderType,
    orderId,
    stageId: given(query.stageId) ?? null,
    /** As the back-end holds it; empty before the first save. */
    order: {} as Partial<OrderRecord>,
    extra: {} as OrderExtra,
    paid: false,
    /** All that the laboratory offers for this type of order. */
    brands: [] as Brand[],
    brandExtra: {} as NonNullable<Awaited<ReturnType<typeof brandList>>['extra']>,
    brand: undefined as Brand | undefined,
    series: '',
    chooseSeries,
    ready,
    brandKnown,
    records,
    refresh,
    /** Empty where nothing is saved. */
    readDiagnosis: () => records.load('diagnosis') as Promise<DiagnosisRecord>,
    readImages: () => records.load('images'),
    saveBase,
    saveDiagnosis,
    saveImages,
  })

  // What the upload page has brought also waits for who has to sign in again.
  const design = useDesignStore()
  const uploaded = useKept('uploaded', () => design.tempCode)
  const code = given(query.code) ?? uploaded
  if (code) design.STATE_CHANGES({ tempCode: code })

  function chooseSeries(brandId?: number, series = ''): void {
    Object.assign(openCase, { brand: openCase.brands.find(({ id }) => id === brandId), series })
  }

  let reading: Promise<void> | undefined

  /** Resolves once order and brands are loaded. After a failure the next call tries again. */
  async function ready(): Promise<void> {
    reading ??= read().catch((error) => {
      reading = undefined
      throw error
    })
    await Promise.all([reading, askNumber()])
  }

  async function read(): Promise<void> {
    const [{ data, extra = {} }] = await Promise.all([brandList({ orderType, brandId: query.brandId }), readOrder()])
    Object.assign(openCase, { brands: data, brandExtra: extra })
    const { order } = openCase
    Object.assign(openCase, caseSeries(orderType, data, (isEmpty(order.brandId) && left) || order, readQuickChoice()))
    left = undefined
  }

  async function readOrder(): Promise<void> {
    const { orderId } = openCase
    if (isEmpty(orderId)) return
    const { data, extra } = await orderBaseInfo({ orderId })
    const isSaved = !isEmpty(data.orderId)
    const sheets = async () => (await unlessRefused(payRecord({ orderId })))?.data ?? []
    const asksSheets = isSaved && !BY_PLAN.includes(orderType)
    openCase.paid = extra?.paid || (asksSheets && (await sheets()).some(({ status }) => status === PAID))
    Object.assign(openCase, { order: data, extra: extra ?? {} })
  }

  /** Without a number the case can be filled in all the same; it is asked for again before a save. */
  async function askNumber(): Promise<void> {
    if (!newNumber || !isEmpty(openCase.orderId)) return
    const answer = await newNumber().catch(() => undefined)
    if (answer) openCase.orderId = answer.data
  }

  async function saveBase(record: Partial<BaseInfo>): Promise<void> {
    await ready()
    const { orderId, order, brand, series } = openCase
    const { patientId, doctorName, doctorMobile } = records.known().base?.at(-1) ?? order
    const info = {
      orderType,
      orderId,
      patientId,
      brandId: brand?.id,
      brandSerie: series || undefined,
      stageType: 1,
      doctorName,
      doctorMobile,
      ...record,
    }
    // What is not sent keeps its value.
    const carried = Object.fromEntries(Object.entries(info).filter(([, value]) => value !== undefined))
    await records.save('base', carried, async (laid) => {
      if (isEmpty(orderId)) openCase.orderId = await makeDraft({ ...info, orderId: null })
      else await saveBaseInfo({ ...info, ...laid, orderId })
    })
    if (!isEmpty(info.patientId)) removeStorage('newPatient')
    // The list of cases may be open on another tab.
    setStorage('Refreshnot', openCase.orderId ?? '')
    if (recent) setRecentUsedList({ orderType, ...recent() })
    await refresh()
  }

  async function refresh(): Promise<void> {
    await readOrder()
    if (!isEmpty(openCase.order.brandId))
      Object.assign(openCase, caseSeries(orderType, openCase.brands, openCase.order))
  }

  /** An order whose products come first must have a brand before they are saved to it; they may decide which. */
  async function brandKnown(decided: Pick<BaseInfo, 'brandId' | 'brandSerie'> = {}): Promise<void> {
    // A case that was made as its models were mailed has its patient already.
    const { brandId, patientId = '', doctorName = '', doctorMobile = '' } = openCase.order
    if (newNumber && isEmpty(brandId)) await saveBase({ patientId, doctorName, doctorMobile, ...decided })
  }

  async function saveDiagnosis(record: Partial<DiagnosisBody>): Promise<void> {
    await brandKnown()
    const { orderId, stageId } = openCase
    await records.save('diagnosis', record, (laid) => saveInfo({ ...(laid as typeof record), orderId, stageId }))
  }

  async function saveImages(record: ImageRecord): Promise<void> {
    await brandKnown()
    const { orderId, stageId } = openCase
    await records.save('images', record, (laid) => imageSave({ ...laid, orderId, stageId }))
  }

  // The address book reads from the storage for which order an address is chosen.
  const tellOrder = () => page.setStorage('orderId', openCase.orderId ?? undefined)
  onShow(() => {
    tellOrder()
    // Only dentures tell theirs, and another case may be open below this one.
    removeStorage('moudelBrandSeries')
  })
  watch(
    () => openCase.orderId,
    (orderId) => {
      if (page.isShown()) tellOrder()
      if (!isEmpty(orderId)) return
      Object.assign(openCase, { order: {}, extra: {}, paid: false })
      reading = undefined
    },
    { flush: 'sync' },
  )

  onUnload(() => {
    // After an expired sign-in the case stays open for the next one.
    if (!getStorage('token')) return
    closeCase()
    useDesignStore().STATE_CHANGES({ tempCode: undefined })
  })

  return openCase
}
