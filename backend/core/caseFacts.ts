import type { ProducedGroup } from '@/api/removable'
import * as completion from '@/domain/aligner/completion'
import { ACCESSORY, DENTAL_JAW_TEXT, designMethodText } from '@/domain/appliance'
import { guideDesign } from '@/domain/bracketGuidePrice'
import { BAD_HABIT_OPTIONS } from '@/domain/child/badHabits'
import * as childOptions from '@/domain/child/childDiagnosis'
import type { ChildCorrect, ChildCorrectRestart } from '@/domain/child/childRecords'
import { oldModelOptions } from '@/domain/child/restartModels'
import { readRemark } from '@/domain/denture/produceRemark'
import { type RowLine, crownLines, postCoreLines, tryInLines } from '@/domain/denture/rowLines'
import { childText } from '@/domain/diagnosis/childText'
import * as feedback from '@/domain/diagnosis/feedbackQuestions'
import * as options from '@/domain/diagnosis/options'
import { PLAN_QUESTIONS } from '@/domain/diagnosis/planQuestions'
import type { DiagnosisInfo } from '@/domain/diagnosis/record'
import type { StoredFeedback } from '@/domain/diagnosis/stageFeedback'
import { isOfModels } from '@/domain/models/modelSets'
import { cycleJawPositionListFormat } from '@/domain/order/caseText'
import { WHOLE_TREATMENT } from '@/domain/order/fullCycle'
import type { Pieces } from '@/domain/pieces'
import { type OrderType, PRODUCT } from '@/domain/products'
import type { BracesProduct } from '@/domain/records/brand'
import type { ApplianceLine, ChildProduct, DiagnosisRecord } from '@/domain/records/diagnosis'
import type { ImageRecord } from '@/domain/records/image'
import type { ReworkReason } from '@/domain/records/requirement'
import { designSections } from '@/domain/removable/designSections'
import { readRetainer } from '@/domain/retainerAnswers'
import { jsonList } from '@/utils/jsonList'
import { toRecord } from '@/utils/records'
import type { Choice } from '@/utils/tableTypes'
import { isNoEmpty } from '@/utils/values'
import type { Fact } from '../area'
import { isRework } from './acceptance'
import { requirementOf } from './dentureRequirement'
import { type At, type Stage, joined, stageTypeOf } from './orders'

/*
 * What a dentist has answered and ordered, in words, for whoever sits at the laboratory's desk.
 */

const words = (...parts: unknown[]): string => parts.flat().filter(isNoEmpty).join('，')

/** A label without an answer says nothing. */
const labelled = (label: string, answer: RowLine['text']): string => {
  const text = [answer ?? ''].flat().join(' ')
  return text && label + text
}

const textOf = (list: readonly Choice[], answer: unknown): string =>
  words(list.filter(({ type }) => [answer].flat().includes(type)).map(({ text }) => text))

/** The last choice asks for words of his own; they stay in the record where he has taken it back. */
const wordedText = (list: readonly Choice[], answer: unknown, remark = ''): string =>
  words(textOf(list, answer), [answer].flat().includes(list.at(-1)!.type) ? remark : '')

const piecesText = (pieces: Pieces = 0): string => {
  if (typeof pieces === 'number') return `${pieces}个`
  const { upSteps = 0, downSteps = 0 } = pieces
  return words(upSteps ? `上颌${upSteps}个` : '', downSteps ? `下颌${downSteps}个` : '')
}

const habitsText = (habits: number[] = []): string =>
  habits.includes(0)
    ? '无'
    : words(BAD_HABIT_OPTIONS.filter(({ value }) => habits.includes(value as number)).map(({ label }) => label))

const reasonsText = (reasons: Pick<ReworkReason, 'reason'>[] = []): string =>
  labelled('返工原因：', reasons.map(({ reason }) => reason).join('、'))

/** What the dentist adds in his own words to a product, or to the reasons of its rework. */
const remarkFact = (stage: Stage, remark = ''): Fact => [isRework(stage) ? '其他返工原因' : '补充说明', remark]

/** The first line of a row is its teeth; what it costs stands on the pay sheet. */
function rowFact(title: string, lines: RowLine[]): Fact {
  const [teeth, ...others] = lines.filter(({ amount }) => amount === undefined)
  return [`${title} ${String(teeth.text)}`, words(others.map(({ label, text }) => labelled(label, text)))]
}

const feedbackFacts = (info: StoredFeedback): Fact[] => [
  ['当前矫治器佩戴情况', textOf(feedback.wearingList, info.wearing)],
  ['当前佩戴步骤', words(labelled('上颌：', info.upStep), labelled('下颌：', info.downStep))],
  ['附件调整', textOf(feedback.attachList, info.attach)],
  ['牙列间隙', textOf(feedback.clearanceList, info.clearance)],
  ['颞下颌关节', wordedText(options.exceptList, info.except, info.exceptRemark)],
  ['其他临床情况', info.other ?? ''],
  ['本次调整的设计要求', wordedText(feedback.thisDesignList, info.thisDesign, info.thisDesignRemark)],
  ['去釉量记录', textOf(feedback.deglazeList, info.deglaze)],
  ['技师根据需要设计', textOf(feedback.designList, info.design)],
  ['后续矫治要求', info.followUpSec ?? ''],
]

const completionFacts = (info: completion.CompletionRecord): Fact[] => [
  ['矫治完成日期', info.completeDate ?? ''],
  ['矫治完成情况', wordedText(completion.correctSituationList, info.correctSituation, info.correctRemark)],
  ['定制保持器', textOf(completion.customRetainerList, info.customRetainer)],
  ...(info.customRetainer === completion.WANTS_RETAINER ? retainerWishes(info) : []),
]

const retainerWishes = (info: completion.CompletionRecord): Fact[] => [
  ['保持器制作要求', textOf(completion.retainerProdRequireList, info.retainerProdRequire)],
  [
    '保持器生产步数',
    words(labelled('上颌：', info.produceSteps?.upSteps), labelled('下颌：', info.produceSteps?.downSteps)),
  ],
  ['下单备注', info.produceRemark ?? ''],
]

function alignerFacts(stage: Stage): Fact[] {
  const told = toRecord(stage.diagnosis?.diagnosisInfo) ?? {}
  const type = stageTypeOf(stage)
  if (type === 2) return feedbackFacts(told)
  return type === 4 ? completionFacts(told) : diagnosisFacts(told)
}

function diagnosisFacts(info: Partial<DiagnosisInfo>): Fact[] {
  const extracted = (info.dental ?? []).flat().filter((tooth) => tooth.exelcymosisInfo)
  return [
    ['主诉', wordedText(options.mainDescList, info.mainDesc, info.mainRemark)],
    ['主要矫治目标', wordedText(options.targetList, info.target, info.targetRemark)],
    ['计划矫治牙颌', textOf(options.willTargetList, info.willTarget)],
    ['不良习惯', habitsText(info.badHabit)],
    ['颞下颌关节', textOf(options.exceptList, info.except)],
    [
      '拔牙',
      words(
        textOf(options.exelcymosisList, info.extractTooth),
        extracted.map(({ fdi }) => fdi),
      ),
    ],
    ['支抗钉', textOf(options.orthodonticImplantFirst, info.orthodonticImplant)],
    ['方案设计', textOf(options.designList, info.design)],
    ...PLAN_QUESTIONS.map(({ title, rows }): Fact => [
      title,
      words(rows.map(({ label = '', list, field }) => labelled(label, textOf(list, info[field])))),
    ]),
    ...combinedFacts(info),
    ['补充说明', info.remark ?? ''],
  ]
}

const WITH_PRODUCTS = 2

/** What a full-cycle case combines with its aligners. */
function combinedFacts(info: Partial<DiagnosisInfo>): Fact[] {
  const { childProductType, childProduct = [], applianceProductType, applianceProduct = [] } = info
  const devices = info.isUsedJawPosition ? (info.jawPositionTypes ?? []) : []
  return [
    ['儿童硅胶产品', textOf(options.childProductTypeList, childProductType)],
    ...(childProductType === WITH_PRODUCTS ? childProductFacts(childProduct) : []),
    ['活动矫治器', textOf(options.applianceProductList, applianceProductType)],
    ...(applianceProductType === WITH_PRODUCTS ? applianceProduct.map(applianceFact) : []),
    [
      '颌位重置装置',
      words(devices.map((device) => cycleJawPositionListFormat(typeof device === 'number' ? device : device.type))),
    ],
  ]
}

function dentureFacts(stage: Stage): Fact[] {
  const { implants, postCore, dentures, markUp } = requirementOf(stage)
  return [
    ...implants.map(({ position, implantSystem, retention, edge }): Fact => [
      `种植 ${position}`,
      words(implantSystem, retention, edge),
    ]),
    ...postCore.map((row) => rowFact('桩核', postCoreLines(row))),
    ...dentures.map((row) =>
      row.tryIn ? rowFact('试戴', tryInLines(row)) : rowFact('牙冠', crownLines(row, markUp, implants)),
    ),
  ]
}

const bracesFacts = ({ images }: Stage): Fact[] =>
  jsonList<BracesProduct & { number?: Pieces }>(images?.produceRequirement).map(
    ({ requirement, thickness, standard, color, number }) => [
      '牙套',
      words(requirement, thickness, standard, color, piecesText(number)),
    ],
  )

function retainerFacts({ images }: Stage): Fact[] {
  const { edge, thickness } = readRetainer(images?.produceRequirement)
  return [['保持器', words(edge, thickness, piecesText(images?.produceInfo))]]
}

function guideFacts(stage: Stage): Fact[] {
  const diagnosis: DiagnosisRecord = stage.diagnosis ?? {}
  const { orderProperty, bracketInfo, fenceInfo } = guideDesign(diagnosis)
  return [
    ['导板样式', orderProperty.attrName ?? ''],
    ['计划矫治牙颌', textOf(options.willTargetList, diagnosis.corrDental)],
    ['托槽型号', bracketInfo.groupName ?? ''],
    ['导板分段', words(fenceInfo.up && `上颌 ${fenceInfo.up}`, fenceInfo.down && `下颌 ${fenceInfo.down}`)],
    ['补充说明', diagnosis.remark ?? ''],
  ]
}

const applianceFact = (line: ApplianceLine): Fact => [
  line.name ?? '',
  words(
    ...[DENTAL_JAW_TEXT[line.dentalJaw ?? ''], designMethodText(line), line.rubberTrayColor?.name],
    (line.accessoryList ?? []).map(({ name, num }) => `${name} x${num}`),
    labelled('配件需求：', ACCESSORY.find(({ value }) => value === line.accessory)?.label),
    reasonsText(line.reworkItem),
  ),
]

function applianceFacts(stage: Stage): Fact[] {
  const { applianceProduct = [], remark }: DiagnosisRecord = stage.diagnosis ?? {}
  return [...applianceProduct.map(applianceFact), remarkFact(stage, remark)]
}

const childProductFacts = (products: ChildProduct[]): Fact[] =>
  products
    .filter(({ num }) => num)
    .map(({ productName, specName, specCode, num }) => [productName, words(specName, specCode, `${num}个`)])

function childFacts({ diagnosis, images }: Stage): Fact[] {
  const { childCorrect, childProduct = [] }: DiagnosisRecord = diagnosis ?? {}
  const record = (toRecord(childCorrect) ?? {}) as Partial<ChildCorrect & ChildCorrectRestart>
  const { currentDesignType, wearStep } = record
  const keepsPlan = Boolean(currentDesignType) && currentDesignType !== childOptions.CHANGED_PLAN
  return [
    ...childProductFacts(childProduct),
    ['AI辅助诊断分析报告', textOf(childOptions.AIReportOptions, record.AIReport)],
    ['当前矫治器佩戴情况', textOf(childOptions.currentWearType, record.currentWearType)],
    ['当前佩戴矫治器时期', wearStep ? `第${wearStep}期` : ''],
    ['本次调整的设计要求', textOf(childOptions.currentDesignType, currentDesignType)],
    ...(keepsPlan ? [] : childFindings(record)),
    ['模型数据', textOf(oldModelOptions, images?.oldModel)],
  ]
}

function childFindings(record: Partial<ChildCorrect & ChildCorrectRestart>): Fact[] {
  const further = (question: 'TMJAbnormal' | 'softTissueAbnormal') =>
    (record[question] ?? []).map((answer) => childText(question, answer, record))
  const { mainDescOptions, targetOptions, complyOptions, pastHistoryOptions, designOptions } = childOptions
  return [
    ['主诉', words(textOf(mainDescOptions, record.mainDesc), record.mainDescRemark)],
    ['矫治目标', words(textOf(targetOptions, record.target), record.targetRemark)],
    ['不良习惯', habitsText(record.badHabit)],
    ['依从性', textOf(complyOptions, record.comply)],
    ['既往史', words(textOf(pastHistoryOptions, record.pastHistory), record.pastHistoryRemark)],
    [
      '颞下颌关节',
      words(
        textOf(childOptions.TMJAbnormalOptions, record.TMJAbnormal),
        further('TMJAbnormal'),
        record.TMJAbnormalRemark,
      ),
    ],
    [
      '软组织',
      words(
        textOf(childOptions.softTissueAbnormalOptions, record.softTissueAbnormal),
        ...[further('softTissueAbnormal'), record.softTissueAbnormalRemark],
      ),
    ],
    ['设计调整增加', textOf(designOptions, record.designAdd)],
    ['设计调整去除', textOf(designOptions, record.designSub)],
    ['设计要求', record.remark ?? ''],
  ]
}

const removableFacts = (stage: Stage): Fact[] => {
  const { upRestoreDesignGroup = [], downRestoreDesignGroup = [], remark } = stage.images ?? {}
  const factOf =
    (jaw: string) =>
    (group: ProducedGroup): Fact => [
      `${jaw} ${group.missingWithRepair.join('、')}`,
      words(
        designSections(group).flatMap(({ lines }) =>
          lines.map(
            ({ label = '', text = '', teeth = [] }) => label + text + teeth.map((tooth) => tooth.join('')).join(''),
          ),
        ),
        reasonsText(group.reworkItem),
      ),
    ]
  return [
    ...upRestoreDesignGroup.map(factOf('上颌')),
    ...downRestoreDesignGroup.map(factOf('下颌')),
    remarkFact(stage, remark),
  ]
}

const FACTS: Record<OrderType | typeof WHOLE_TREATMENT, (stage: Stage) => Fact[]> = {
  [WHOLE_TREATMENT]: alignerFacts,
  [PRODUCT.aligner]: alignerFacts,
  [PRODUCT.denture]: dentureFacts,
  [PRODUCT.sportsBraces]: bracesFacts,
  [PRODUCT.whiteBraces]: bracesFacts,
  [PRODUCT.retainer]: retainerFacts,
  [PRODUCT.bracketGuide]: guideFacts,
  [PRODUCT.appliance]: applianceFacts,
  [PRODUCT.child]: childFacts,
  [PRODUCT.removable]: removableFacts,
}

/** Records are kept as they were sent, whatever they hold: one that can't be read must not close the desk. */
function answersOf(stage: Stage): Fact[] {
  try {
    return FACTS[stage.orderType as OrderType]?.(stage) ?? []
  } catch {
    return [['资料', '无法读取']]
  }
}

export function caseFacts({ backend, order, stage }: At): Fact[] {
  const { brandName, brandSerie } = joined(backend, order)
  const { produceRemark, reworkReason, imageInfoList }: ImageRecord = stage.images ?? {}
  const { conversation, feedbackReason, tryResult, reason } = stage.events.at(-1)?.remark ?? {}
  const photos = (imageInfoList ?? []).filter((file) => !isOfModels(file))
  const facts: Fact[] = [
    ['方案调整要求', conversation?.content ?? ''],
    ['基台反馈', feedbackReason ?? ''],
    ['试戴反馈', (tryResult && reason) || ''],
    ['系列', words(brandName, brandSerie)],
    ...answersOf(stage),
    ['返工原因', reworkReason ?? ''],
    ['下单备注', words(Object.values(readRemark(produceRemark)))],
    ['照片', photos.length ? `${photos.length}张` : ''],
  ]
  return facts.filter(([, text]) => text)
}
