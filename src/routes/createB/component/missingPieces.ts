import { missing, missingBasics } from '@/common/wizard/missing'
import type { MissingGroup } from '@/common/wizard/useStep'
import type { Jaw, ModelFlowKey } from '@/domain/models/flows'
import { lacksModels, readModelSets } from '@/domain/models/modelSets'
import { lacksPickUp } from '@/domain/models/pickUp'
import type { BracesChoice } from '@/domain/bracesOptions'
import type { Pieces } from '@/domain/pieces'
import type { ImageRecord } from '@/domain/records/image'
import type { OrderRecord } from '@/domain/records/order'
import { jsonList } from '@/utils/jsonList'
import { isEmpty, objIsEmpty } from '@/utils/values'
import { type PiecesKind, piecesKind } from './piecesKinds'

export const LEFT_OUT = '所选内容尚未加入生产单'

type Ordered = Pick<ImageRecord, 'produceRequirement' | 'produceInfo'>

interface Counts {
  upper: number
  lower: number
}

const countsOf = (pieces: Pieces = 0): Counts =>
  typeof pieces === 'number'
    ? { upper: pieces, lower: 0 }
    : { upper: pieces.upSteps ?? 0, lower: pieces.downSteps ?? 0 }

/** How many are made for each jaw, row by row. */
const rowsOf = (kind: PiecesKind, { produceRequirement, produceInfo }: Ordered): Counts[] =>
  kind === 'retainer'
    ? [countsOf(produceInfo)]
    : jsonList<{ number?: Pieces }>(produceRequirement).map(({ number }) => countsOf(number))

/** The jaws that something is made for. */
export function piecesJaws(kind: PiecesKind, ordered: Ordered): Jaw[] {
  const rows = rowsOf(kind, ordered)
  const has = (jaw: keyof Counts) => rows.some((row) => row[jaw] > 0)
  return (['upper', 'lower'] as const).filter(has)
}

/** Says what is wrong with what is ordered. */
export function wrongCount(kind: PiecesKind, record: ImageRecord): string | undefined {
  const rows = rowsOf(kind, record)
  if (kind === 'retainer') {
    const [{ upper, lower }] = rows
    if (!(upper + lower)) return '上颌、下颌至少选择一项进行生产'
    return upper + lower < 2 ? '生产数量不可小于2个' : undefined
  }
  if (!rows.length) return '请选择颜色并加入生产单'
  const jaws = piecesJaws(kind, record)
  const { files } = readModelSets(record).order
  const isForNothing = (name: string, jaw: Jaw) =>
    files.some(({ photoName }) => photoName === name) && !jaws.includes(jaw)
  const isWrong =
    rows.some(({ upper, lower }) => !(upper + lower)) ||
    (kind === 'whiteBraces' &&
      !record.postModel &&
      (isForNothing('fileMaxilla', 'upper') || isForNothing('fileMandible', 'lower')))
  return isWrong ? '请完善生产数量' : undefined
}

/** Braces that were put together, but not added to the order. */
export function isLeftOut(kind: PiecesKind, { produceRequirement }: Ordered, choice?: BracesChoice): boolean {
  const { questions = [] } = piecesKind[kind]
  const isOrdered = (row: BracesChoice) => questions.every(({ field }) => row[field] === choice?.[field])
  const isWhole = choice && questions.every(({ field }) => choice[field])
  return Boolean(isWhole) && !jsonList<BracesChoice>(produceRequirement).some(isOrdered)
}

export function missingProducts(kind: PiecesKind, images: ImageRecord, choice?: BracesChoice): MissingGroup['items'] {
  const flow: ModelFlowKey = kind
  const jaws = piecesJaws(kind, images)
  const lacksScans = jaws.length ? lacksModels(images, flow, jaws) : !readModelSets(images).order.kinds.length
  return missing({
    ...(kind === 'retainer' && { 生产制作要求: isEmpty(images.produceRequirement) }),
    [LEFT_OUT]: isLeftOut(kind, images, choice),
    生产数量: wrongCount(kind, images) !== undefined,
    邮寄模型: objIsEmpty(images) || (Boolean(images.postModel) && lacksPickUp(images)),
    数字模型: !images.postModel && lacksScans,
  })
}

/** What keeps a case from being submitted, as the review lists it. */
export const missingData = (
  kind: PiecesKind,
  order: Partial<OrderRecord>,
  images: ImageRecord,
  choice?: BracesChoice,
): MissingGroup[] => [
  {
    title: '基本信息',
    step: 'basics',
    items: missingBasics(order),
  },
  { title: '产品信息', step: 'product', items: missingProducts(kind, images, choice) },
]
