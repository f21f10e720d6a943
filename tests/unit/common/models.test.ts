import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { tapKind } from '@/domain/models/chooseKind'
import type { ModelFlowKey } from '@/domain/models/flows'
import type { ScanRecord } from '@/domain/models/kinds'
import { readMailing } from '@/domain/models/mailing'
import { type ModelCase, modelFault, modelRecord } from '@/domain/models/modelRecord'
import { type SetKey, lacksModels, missingFiles, readModelSets } from '@/domain/models/modelSets'
import { travelTogether } from '@/domain/models/parcel'
import { firstPickUp, lacksPickUp, pickUpDays, pickUpSlots, pickUpText, pickUpWindow } from '@/domain/models/pickUp'
import { readScanRod } from '@/domain/models/scanRod'
import { uploadParams } from '@/domain/models/uploadPage'
import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import type { ImageRecord, StoredFile } from '@/domain/records/image'

/** The laboratory's time. */
const clock = (time: string) => vi.setSystemTime(new Date(`${time.replace(' ', 'T')}:00+08:00`))

beforeEach(() => {
  vi.useFakeTimers()
  clock('2026-05-06 10:30')
})
afterEach(() => vi.useRealTimers())

const file = (photoName: string): StoredFile => ({ photoName, url: `tayuline/model/7/${photoName}.stl`, version: '1' })
const files = (...names: string[]) => names.map(file)

describe('courier times', () => {
  it.each([
    ['2026-05-06 06:30', '2026-05-06（今天）', 7, 11, '08:00-09:00', ['06', '08:00:00', '09:00:00']],
    ['2026-05-06 10:30', '2026-05-06（今天）', 7, 9, '一小时内', ['06', '10:30:00', '11:30:00']],
    ['2026-05-06 18:20', '2026-05-06（今天）', 7, 1, '一小时内', ['06', '18:20:00', '19:20:00']],
    ['2026-05-06 19:00', '2026-05-07（明天）', 6, 11, '08:00-09:00', ['07', '08:00:00', '09:00:00']],
  ])('at %s', (now, firstDay, days, slots, firstSlot, [day, start, end]) => {
    clock(now)
    expect(pickUpDays()).toHaveLength(days)
    expect(pickUpSlots(firstPickUp().day)).toHaveLength(slots)
    expect(pickUpSlots('2026-05-08')).toHaveLength(11)
    expect(pickUpText(firstPickUp())).toBe(`${firstDay} ${firstSlot}`)
    expect(pickUpWindow(firstPickUp())).toEqual({ start: `2026-05-${day} ${start}`, end: `2026-05-${day} ${end}` })
  })

  const booked = {
    expressType: 1,
    addressId: 3,
    expressStartTime: '2026-05-06 09:00:00',
    expressEndTime: '2026-05-06 10:00:00',
  }
  it.each<[string, object, boolean]>([
    ['2026-05-06 09:59', {}, false],
    ['2026-05-06 10:01', {}, true],
    ['2026-05-07 09:00', { expressStatus: '1' }, false],
    ['2026-05-07 09:00', { expressType: 2 }, false],
    ['2026-05-06 09:00', { addressId: null }, true],
  ])('at %s a pick-up with %o is lacking: %s', (now, changes, lacking) => {
    clock(now)
    expect(lacksPickUp({ ...booked, ...changes })).toBe(lacking)
  })
})

const partners = (brandSerie: string) => ({ brandName: PARTNER_BRAND, brandSerie })
it.each([
  [{ brandName: '云舟' }, { brandName: '棠岳澈' }, true],
  [{ brandName: '云舟' }, partners('美学'), false],
  [partners('美学'), { thirtyBrand: true, brandSerie: '美学' }, true],
  [partners('美学'), partners('经典'), false],
])('models for %o and for %o travel together: %s', (one, other, together) =>
  expect(travelTogether(one, other)).toBe(together),
)

describe('saved models', () => {
  const mailed = { postModel: true, expressType: 1 }
  it.each<[ModelFlowKey, ImageRecord, number[], number[]]>([
    ['create', { ...mailed, accessory: '{"咬合记录":1}' }, [0], []],
    ['create', { ...mailed, accessory: '{"颌位重建后咬合记录":1}', guideMandible: true }, [], [0]],
    ['create', { ...mailed, accessory: '{"咬合记录":1,"颌位重建后咬合记录":1}', guideMandible: true }, [0], [0]],
    ['create', { ...mailed, accessory: '{"咬合记录":1}', expressStatus: '1', guideMandible: false }, [0], []],
    ['removeDenture', { ...mailed, accessory: '{"托盘":2}' }, [0], []],
    ['dentureTeeth', { ...mailed, accessory: null, scanOrderInfo: '{"scanType":6}' }, [0, 8], []],
    ['create', { imageInfoList: files('fileMaxilla', 'fileMandible_GMF') }, [1], [1]],
    ['create', { imageInfoList: [{ photoName: 'fileMaxilla', url: 'tayuline/image/7/a.jpg' }] }, [], []],
    ['create', { scanOrderInfo: '{"scanType":3,"scanPluginType":10}', scanOrderInfo_GMF: '{"scanType":0}' }, [12], [2]],
    ['create', { postModel: false, scanOrderInfo: '' }, [], []],
  ])('%s %o: %o, rebuilt %o', (flow, record, order, GMF) => {
    const sets = readModelSets(record, flow)
    expect([sets.order.kinds, sets.GMF.kinds]).toEqual([order, GMF])
  })

  it.each<[ModelFlowKey, string[], SetKey, string | undefined]>([
    ['create', [], 'order', '请上传上颌、下颌模型'],
    ['create', ['fileMaxilla'], 'order', '请上传下颌模型'],
    ['create', ['modelZip'], 'order', undefined],
    ['create', ['fileMaxilla_GMF'], 'GMF', '请上传颌位重建所需模型，下颌模型'],
    ['create', ['modelZip'], 'GMF', '请上传颌位重建所需模型，上颌、下颌模型'],
    ['sportsBraces', ['fileMandible'], 'order', '请上传上颌模型'],
    ['dentureTeeth', ['fileMandible'], 'order', undefined],
    ['dentureTeeth', ['fileOcclusion'], 'order', '请上传上颌或下颌模型'],
    ['whiteBraces', [], 'order', undefined],
  ])('%s with %o of %s: %s', (flow, names, set, message) => {
    expect(missingFiles(flow, files(...names), set)).toBe(message)
  })

  it.each<[ImageRecord, boolean]>([
    [{}, true],
    [{ scanOrderInfo: '{"scanType":6}' }, false],
    [{ imageInfoList: files('modelZip') }, false],
    [{ imageInfoList: files('fileMaxilla_GMF', 'fileMandible_GMF') }, true],
    [mailed, true],
    [{ ...mailed, expressStatus: '1' }, false],
  ])('%o lacks models: %s', (record, lacking) => {
    expect(lacksModels(record, 'create')).toBe(lacking)
  })

  it.each([
    ['邻接稍紧●扫描杆品牌：安特●', { brand: '安特', custom: '' }],
    ['●扫描杆品牌：某某厂●', { brand: '其他', custom: '某某厂' }],
    ['邻接稍紧', undefined],
    [null, undefined],
  ])('the scan rod in "%s"', (remark, rod) => expect(readScanRod(remark)).toEqual(rod))
})

describe('a tap on a kind', () => {
  const scan: ScanRecord = { scanType: 0, id: 5 }
  it.each<[string, number[], number, number[], ScanRecord | null, string | undefined]>([
    ['one way', [0], 1, [1], null, 'upload'],
    ['several ways', [0], 1, [0, 1], null, 'upload'],
    ['several ways', [0, 1], 2, [0, 2], null, 'pick'],
    ['several ways', [2], 0, [2, 0], scan, 'mail'],
    ['one way', [2], 0, [0], null, 'mail'],
    ['one way', [2], 8, [8], { scanType: 6 }, undefined],
    ['one way', [8], 8, [8], { scanType: 6 }, undefined],
    ['several ways', [0, 8], 8, [8], { scanType: 6 }, undefined],
    ['one way', [2], 2, [1], null, undefined],
    ['several ways', [0, 12], 12, [0], null, undefined],
    ['one way', [1], 1, [1], scan, 'upload'],
    ['one way', [0], 0, [1], scan, 'back'],
    ['sent', [0], 0, [0], scan, undefined],
  ])('%s: %o and %i give %o', (rule, kinds, kind, chosen, kept, next) => {
    const rules = { severalWays: rule === 'several ways', sent: rule === 'sent' }
    expect(tapKind({ kinds, scan, files: [] }, kind, rules)).toEqual({ kinds: chosen, scan: kept, next })
  })
})

/** The block after a record has been loaded into it. */
const answers = (record: ImageRecord, flow: ModelFlowKey = 'create') => ({
  ...readModelSets(record, flow),
  modelRework: record.modelRework ?? null,
  scanRod: readScanRod(record.produceRemark) ?? { brand: '', custom: '' },
  mailing: readMailing(record),
})
const modelCase = (flow: ModelFlowKey, more: Partial<ModelCase> = {}): ModelCase => ({
  flow,
  GMF: false,
  hasGMF: false,
  wearing: null,
  hasScanRodBrand: false,
  implantFlag: false,
  ...more,
})

const mail: ImageRecord = {
  postModel: true,
  expressType: 1,
  accessory: '{"咬合记录":1}',
  addressId: 3,
  expressStartTime: '2026-05-07 09:00:00',
  expressEndTime: '2026-05-07 10:00:00',
}
const scan: ImageRecord = { scanOrderInfo: '{"scanType":6}' }

describe('what keeps models from being saved', () => {
  const yesterday = { ...mail, expressStartTime: '2026-05-05 09:00:00', expressEndTime: '2026-05-05 10:00:00' }
  it.each<[ModelFlowKey, ImageRecord, Partial<ModelCase>, string | undefined, string | undefined]>([
    ['create', {}, {}, undefined, '请至少选择一种模型类型'],
    ['create', { imageInfoList: files('fileMaxilla') }, {}, undefined, '请上传下颌模型'],
    ['create', mail, {}, undefined, undefined],
    ['create', { ...mail, addressId: undefined }, {}, undefined, '请选择快递上门取件地址'],
    ['create', yesterday, {}, undefined, '请选择当前时间以后的时间预约上门取件'],
    ['create', { ...yesterday, expressStatus: '1' }, {}, undefined, undefined],
    ['create', scan, { GMF: true, hasGMF: true }, undefined, '请至少选择一种颌位重建模型类型'],
    ['create', scan, { GMF: true }, undefined, undefined],
    ['dentureTeeth', scan, { hasScanRodBrand: true }, undefined, '请选择扫描杆品牌'],
    [
      'dentureTeeth',
      { ...scan, produceRemark: '●扫描杆品牌：●' },
      { hasScanRodBrand: true },
      undefined,
      '请输入扫描杆厂家',
    ],
    ['dentureTeeth', mail, { hasScanRodBrand: true }, undefined, undefined],
    ['retainer', { imageInfoList: files('fileMaxilla') }, { jaws: ['upper'] }, undefined, undefined],
    ['retainer', { imageInfoList: files('fileMaxilla') }, { jaws: ['upper', 'lower'] }, undefined, '请上传下颌模型'],
    ['dentureTeethOverAgain', {}, {}, undefined, '请完善模型信息'],
    ['dentureTeethOverAgain', { modelRework: 0 }, {}, undefined, undefined],
    ['dentureTeethOverAgain', { modelRework: 1 }, {}, '请至少选择一种模型类型', '请至少选择一种模型类型'],
    ['restartCreate', { modelRework: 0 }, {}, undefined, undefined],
    ['restartCreate', {}, {}, undefined, '请完善模型信息'],
    ['restartCreate', {}, { wearing: 2 }, undefined, '请至少选择一种模型类型'],
    ['dentureTryOnFeedback', { modelRework: 0 }, { implantFlag: true }, '请完善邮寄模型', '请完善邮寄模型'],
    ['dentureTryOnFeedback', { modelRework: 0 }, {}, undefined, undefined],
  ])('%s %o %o: unchecked %s, checked %s', (flow, record, more, unchecked, checked) => {
    const fault = (check: boolean) =>
      modelFault(answers(record, flow), modelCase(flow, more), record.addressId, check)?.text
    expect([fault(false), fault(true)]).toEqual([unchecked, checked])
  })

  it('"within an hour" ends with the couriers', () => {
    const mailing = answers({ ...mail, expressStartTime: null })
    clock('2026-05-06 19:00')
    expect(modelFault(mailing, modelCase('create'), 3, false)).toEqual({
      at: 'mailing',
      text: '预约取件时间不能超过19点',
    })
  })
})

describe('what a case keeps of its models', () => {
  const record = (saved: ImageRecord, flow: ModelFlowKey, more?: Partial<ModelCase>) =>
    modelRecord(answers(saved, flow), modelCase(flow, more), saved.addressId)

  it.each<[ModelFlowKey, ImageRecord]>([
    ['create', mail],
    ['create', { ...mail, expressStatus: '1', expressNo: 'SF1001', isCollect: true }],
    ['create', { ...mail, accessory: '{"颌位重建后咬合记录":1}', guideMandible: true, scanOrderInfo_GMF: '' }],
    ['removeDenture', { ...mail, accessory: '{"咬合记录":3,"托盘":2}' }],
    ['dentureTeeth', { ...mail, ...scan, accessory: '{"基台":2}', produceRemark: '●扫描杆品牌：某某厂●' }],
  ])('%s %o comes back as it was saved', (flow, saved) => {
    const more = { GMF: saved.guideMandible, hasScanRodBrand: Boolean(saved.produceRemark) }
    expect(record(saved, flow, more)).toMatchObject(saved)
  })

  it.each<[ModelFlowKey, ImageRecord, object]>([
    ['removeDenture', { accessory: '{"托盘":2}' }, { 托盘: 2, 咬合记录: 1 }],
    ['removeDentureTeethOverAgain', { accessory: null, modelRework: 1 }, { 咬合记录: 1 }],
  ])('%s: a bite record stands for the models that are mailed', (flow, saved, enclosed) => {
    expect(JSON.parse(record({ ...mail, ...saved }, flow).accessory!)).toEqual(enclosed)
  })

  it('nothing is mailed any more once the worn steps are enough', () => {
    const kept = record({ ...mail, modelRework: 0 }, 'restartCreate')
    expect(kept).toMatchObject({ postModel: false, expressStartTime: '', expressEndTime: '', expressNo: '' })
    expect([kept.addressId, kept.accessory]).toEqual([undefined, undefined])
  })

  it('files go along only while they are the chosen way', () => {
    const block = answers({ imageInfoList: files('fileMaxilla', 'fileMaxilla_GMF', 'maxillaTrueColor') })
    const names = (GMF: boolean) =>
      modelRecord(block, modelCase('create', { GMF }), 3).modelLists.map(({ photoName }) => photoName)
    expect(names(true)).toEqual(['fileMaxilla', 'fileMaxilla_GMF', 'maxillaTrueColor'])
    expect(names(false)).toEqual(['fileMaxilla', 'maxillaTrueColor'])
    block.order.kinds = [8]
    expect(names(true)).toEqual(['fileMaxilla_GMF'])
  })
})

it('tells the upload page where the wizard is, whatever address the page was opened with', () => {
  const query = { orderId: '', stageId: '9', stepNum: '1', parent: 'child' }
  const page = { route: 'create/childCorrect/create', query }
  const upload = { orderId: '7', stageId: null, flow: 'childCorrect', stepNum: 4, code: 'c', GMF: true, page }
  const step = { scanOrderInfo_Target: '{"scanType":3}' }
  expect(uploadParams(upload, readModelSets({ ...mail, ...scan }), step)).toMatchObject({
    orderId: '7',
    stageId: '9',
    stepNum: 4,
    parent: 'child',
    modelTarget: 5,
    modeGMF: 1,
    modelChecked: '0,8',
  })
})
