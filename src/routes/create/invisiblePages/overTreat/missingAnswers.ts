import {
  type CompletionRecord,
  FROM_NEW_MODEL,
  OTHER_SITUATION,
  WANTS_RETAINER,
  modelsOf,
} from '@/domain/aligner/completion'
import { readModelSets } from '@/domain/models/modelSets'
import { lacksPickUp } from '@/domain/models/pickUp'
import { missingTexts, missingViews } from '@/domain/photos/requiredPhotos'
import type { ImageRecord } from '@/domain/records/image'
import { isEmpty } from '@/utils/values'

interface Rule {
  /** The answer that is missing; the form scrolls to it. */
  field: string
  /** The review's word for it. */
  item: string
  /** None for the models: their block says itself what it lacks. */
  toast: string
  missing: (record: CompletionRecord) => boolean
}

/** A scan of one jaw is enough. */
function lacksModel(record: CompletionRecord): boolean {
  const models = modelsOf(record)
  if (models.postModel) return lacksPickUp(models)
  return isEmpty(models.scanOrderInfo) && !readModelSets(models, 'overTreat').order.files.length
}

const ALWAYS: Rule[] = [
  {
    field: 'completeDate',
    item: '矫治完成日期',
    toast: '请选择矫治完成日期',
    missing: ({ completeDate }) => isEmpty(completeDate),
  },
  {
    field: 'correctSituation',
    item: '矫治完成情况',
    toast: '请选择矫治完成情况',
    missing: ({ correctSituation }) => isEmpty(correctSituation),
  },
  {
    field: 'correctSituation',
    item: '矫治完成情况',
    toast: '请填写矫治完成情况的其他内容',
    missing: ({ correctSituation, correctRemark }) => correctSituation === OTHER_SITUATION && isEmpty(correctRemark),
  },
  {
    field: 'customRetainer',
    item: '定制保持器',
    toast: '请选择是否定制保持器',
    missing: ({ customRetainer }) => isEmpty(customRetainer),
  },
]

const OF_RETAINER: Rule[] = [
  { field: 'addressId', item: '收货地址', toast: '请选择收货地址', missing: ({ addressId }) => isEmpty(addressId) },
  {
    field: 'retainerProdRequire',
    item: '保持器制作要求',
    toast: '请选择保持器制作要求',
    missing: ({ retainerProdRequire }) => isEmpty(retainerProdRequire),
  },
  {
    field: 'produceSteps',
    item: '保持器生产步数',
    toast: '请完善保持器生产步数',
    missing: ({ retainerProdRequire, produceSteps }) =>
      retainerProdRequire !== FROM_NEW_MODEL && (isEmpty(produceSteps?.upSteps) || isEmpty(produceSteps?.downSteps)),
  },
  {
    field: 'model',
    item: '模型',
    toast: '',
    missing: (record) => record.retainerProdRequire === FROM_NEW_MODEL && lacksModel(record),
  },
]

/** What the form still asks for, in its order. */
export const missingAnswers = (record: CompletionRecord): Rule[] =>
  [...ALWAYS, ...(record.customRetainer === WANTS_RETAINER ? OF_RETAINER : [])].filter(({ missing }) => missing(record))

const { xrayPanoramic: _panoramic, xrayLateral: _lateral, ...photoTexts } = missingTexts

/** The photos that show how a treatment has ended, and what to tell the dentist when one is missing. */
export const requiredPhotos = photoTexts

export const lacksPhotos = ({ imageInfoList = [] }: ImageRecord): boolean =>
  missingViews(imageInfoList).some((view) => view in requiredPhotos)
