import { expect, it } from 'vitest'
import type { ChildCorrect } from '@/domain/child/childRecords'
import { readTargetBite, targetBiteFault, targetBiteRecord } from '@/domain/models/targetBite'
import type { ImageRecord } from '@/domain/records/image'
import { giveAnswers, leaveOpen } from '@/routes/create/childCorrect/component/diagnosis/answers'
import { diagnosisFaults } from '@/routes/create/childCorrect/component/diagnosis/rules'
import { missingModels } from '@/routes/create/childCorrect/component/missingData'

const answered: Partial<ChildCorrect> = {
  ...{ mainDesc: [1], target: [1], badHabit: [0], comply: 1, pastHistory: [1] },
  ...{ TMJAbnormal: [1], softTissueAbnormal: [1] },
}

it.each<[Partial<ChildCorrect>, string | undefined]>([
  [{}, undefined],
  [{ target: [], badHabit: [] }, '请选择矫治目标'],
  [{ pastHistory: [2, 7] }, '请填写既往史备注'],
  [{ TMJAbnormal: [] }, '请选择颞下颌关节是否存在异常'],
  [{ TMJAbnormal: [5, 4, 3], openType: 1 }, '关节疼痛二级不能为空'],
  [{ TMJAbnormal: [5, 4], jointPain: 3 }, '请填写颞下颌关节是否存在异常备注'],
  [{ softTissueAbnormal: [2, 5], masseterMuscle: 1 }, '舌肌异常二级不能为空'],
])('a diagnosis with %j: %s', (answers, text) =>
  expect(diagnosisFaults({ ...answered, ...answers })[0]?.text).toBe(text),
)

it('forgets what belonged to an answer that is taken back, and nothing else', () => {
  const record = { TMJAbnormal: [2, 5], openDegree: 2, TMJAbnormalRemark: '弹响' }
  expect(giveAnswers(record, 'TMJAbnormal', [5])).toEqual({ changes: { TMJAbnormal: [5], openDegree: null } })
  expect(giveAnswers(record, 'TMJAbnormal', [2]).changes).toEqual({ TMJAbnormal: [2], TMJAbnormalRemark: '' })
  expect(giveAnswers(record, 'TMJAbnormal', [2, 5, 1]).changes).toEqual({
    ...{ TMJAbnormal: [1], openDegree: null, TMJAbnormalRemark: '' },
  })
  expect(giveAnswers({ pastHistory: [1] }, 'pastHistory', [1, 3]).changes).toMatchObject({ pastHistory: [3] })
  expect(leaveOpen(record, 'TMJAbnormal', 2)).toEqual({})
  expect(leaveOpen({ TMJAbnormal: [5, 3] }, 'TMJAbnormal', 3)).toEqual({ TMJAbnormal: [5] })
})

const files = (...names: string[]) => names.map((photoName) => ({ photoName, url: `model/${photoName}.stl` }))
const jaws = ['fileMaxilla_Target', 'fileMandible_Target']

it.each<[string, ImageRecord, string | undefined]>([
  ['none', { modelTarget: 2 }, undefined],
  ['no way chosen', { modelTarget: 1 }, '请选择目标颌位提供方式'],
  ['a declared scan', { modelTarget: 1, scanOrderInfo_Target: '{"scanType":6}' }, undefined],
  ['an upload without files', { modelTarget: 1, scanOrderInfo_Target: '{"scanType":-1}' }, '请上传目标颌位模型'],
  ['no bite', { imageInfoList: files(...jaws) }, '请上传目标颌位咬颌模型'],
  ['one of two bites', { imageInfoList: files(...jaws, 'fileOcclusion2_Target') }, undefined],
  ['an archive', { imageInfoList: files('modelZip_Target') }, undefined],
])('a target bite with %s', (_name, record, fault) => expect(targetBiteFault(readTargetBite(record))).toBe(fault))

it('leaves uploaded files behind when the bite comes from a scanner', () => {
  const bite = { ...readTargetBite({ imageInfoList: files(...jaws) }), kinds: [8] }
  const fields = { modelTarget: 1, scanOrderInfo_Target: '{"scanType":6}' }
  expect(targetBiteRecord(bite)).toEqual({ fields, files: [] })
})

it.each<[ImageRecord, string[]]>([
  [{}, ['数字模型', '邮寄模型', '目标颌位数字模型']],
  [{ imageInfoList: files(...jaws) }, ['数字模型', '目标颌位数字模型']],
  [{ postModel: true, expressType: 2 }, []],
  [{ postModel: true, expressType: 2, imageInfoList: files('fileMaxilla') }, ['数字模型']],
  [{ postModel: true, expressType: 1 }, ['邮寄模型']],
])('models %j lack %j', (images, lacking) => expect(missingModels(images).map(({ text }) => text)).toEqual(lacking))
