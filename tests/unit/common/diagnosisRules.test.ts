import { describe, expect, it } from 'vitest'
import { needsRebuildModels, takesRebuildModels } from '@/domain/diagnosis/jawRebuild'
import { questionTitles } from '@/domain/diagnosis/questions'
import { type DiagnosisInfo, fitToKind, newDiagnosis } from '@/domain/diagnosis/record'
import { firstMissing, missingItems } from '@/domain/diagnosis/rules'
import type { SeriesRights } from '@/domain/records/brand'
import { isEndFirstStage } from '@/domain/series/endFirstStage'

const ordinary = { isCycle: false, rights: {} }
const cycle = { isCycle: true, rights: {} }
const appliance = {
  id: 1,
  name: '扩弓器',
  price: 0,
  num: 1,
  colorEnable: true,
  rubberTrayColor: { name: '蓝' },
  dentalJaw: 0,
  accessory: 0,
}

/** A case of which the laboratory makes the plan, with all answers. */
const complete: Partial<DiagnosisInfo> = {
  mainDesc: [1],
  target: [1],
  willTarget: 1,
  except: 1,
  extractTooth: 1,
  design: 2,
  crowdRemovalMethod: [1],
  repairSpaceForSmall: 1,
  repairSpaceForMissing: 2,
  prioritizeBeautyOrFunc: 2,
}
const clinicPlan = { design: 1, noMoveTooth: 1, noDesignTooth: 1, faceType: 1, sagittalLeft: 1, cover: 2 }
const cyclePlan = { design: 1, childProductType: 0, applianceProductType: 2, applianceProduct: [appliance] }
const withMark = (fdi: string, mark: 'exelcymosisInfo' | 'noMoveTooth') => {
  const { dental } = newDiagnosis()
  dental.flat().find((tooth) => tooth.fdi === fdi)![mark] = true
  return dental
}

describe('what is missing', () => {
  const plan = (item?: string) => (item ? ['方案设计', item] : ['方案设计'])
  it.each<[Partial<DiagnosisInfo>, typeof ordinary, string | undefined, string[]]>([
    [{}, ordinary, undefined, []],
    [{ mainDesc: [8], target: [] }, ordinary, '请输入主诉备注', ['主诉', '主要矫治目标']],
    [{ mainDesc: [1, 8], target: [6] }, ordinary, '请输入主要矫治目标备注', ['主要矫治目标']],
    [{ willTarget: null, except: null }, ordinary, '计划矫治牙颌不能为空', ['计划矫治牙颌', '颞下颌关节是否存在异常']],
    [{ willTarget: null, except: null }, cycle, undefined, []],
    [{ extractTooth: 2 }, ordinary, '请选择需要拔除牙齿', ['是否接受拔牙矫正']],
    [{ extractTooth: 2, dental: withMark('14', 'exelcymosisInfo') }, ordinary, undefined, []],
    [{ design: null }, ordinary, '方案设计不能为空', ['方案设计']],
    [
      { crowdRemovalMethod: [] },
      ordinary,
      '如存在拥挤，倾向于哪些方式解除不能为空',
      plan('如存在拥挤，倾向于那些方式解除'),
    ],
    [{ ...clinicPlan, noMoveTooth: 2 }, ordinary, '请选择不可移动牙位', plan()],
    [{ ...clinicPlan, noMoveTooth: 2, dental: withMark('14', 'noMoveTooth') }, ordinary, undefined, []],
    [{ ...clinicPlan, sagittalLeft: null }, ordinary, '矢状关系不可为空', plan()],
    [{ ...clinicPlan, sagittalLeft: null, sagittalRight: 2 }, ordinary, '请完善右侧矢状关系', plan()],
    [{ design: 1 }, cycle, '儿童硅胶产品不可为空', ['方案设计', '儿童硅胶产品选择', '活动矫治器选择']],
    [cyclePlan, cycle, undefined, []],
    [
      { ...cyclePlan, childProductType: 2, childProduct: [{ id: 1, productName: 'A', num: 0 }] },
      cycle,
      '请添加儿童硅胶产品',
      plan('儿童硅胶产品选择'),
    ],
    [{ ...cyclePlan, applianceProduct: [] }, cycle, '请添加活动矫治器产品', plan('活动矫治器选择')],
    [
      { ...cyclePlan, applianceProduct: [{ ...appliance, rubberTrayColor: { name: '' } }] },
      cycle,
      '产品 扩弓器 未选择胶托颜色',
      plan('活动矫治器选择'),
    ],
    [
      { ...cyclePlan, applianceProduct: [appliance, { ...appliance, accessory: 2, accessoryList: [] }] },
      cycle,
      '产品 扩弓器 未添加配件',
      plan('活动矫治器选择'),
    ],
    [{ ...cyclePlan, isUsedJawPosition: true }, cycle, '请选择隐形正畸颌位重置装置内容', plan('颌位重建装置选择类型')],
  ])('%o', (answers, kind, toast, items) => {
    const info = { ...newDiagnosis(), ...complete, ...answers }
    expect(firstMissing(info, kind)?.toast).toBe(toast)
    expect(missingItems(info, kind)).toEqual(items)
  })

  it('asks for what the series offers', () => {
    const rights: SeriesRights = {
      guideMandible: { isGuideEnabled: true, firstGMFInfo: true },
      mebrane: { isEnabled: true },
      tayuBuckle: { isEnabled: true },
    }
    const items = ['是否进行颌位重建', '矫治器膜片材料选择', '棠岳扣']
    expect(missingItems(complete, { isCycle: false, rights })).toEqual(items)
    expect(missingItems(complete, { isCycle: true, rights })).toEqual(items.slice(0, 2))
    expect(firstMissing({ ...newDiagnosis(), ...complete, hasGMF: 0 }, { isCycle: false, rights })?.field).toBe(
      'tayuBuckle',
    )
  })

  it('lists a case without a diagnosis in the order of the form', () => {
    expect(missingItems({}, ordinary)).toEqual([
      '主诉',
      '主要矫治目标',
      '计划矫治牙颌',
      '颞下颌关节是否存在异常',
      '是否接受拔牙矫正',
      '方案设计',
    ])
  })
})

it.each([
  [{ hasGMF: false, mebrane: false, tayuBuckle: false }, [1, 3, 6, 7, 8]],
  [{ hasGMF: false, mebrane: true, tayuBuckle: true }, [1, 3, 6, 9, 10]],
  [{ hasGMF: true, mebrane: true, tayuBuckle: false }, [2, 4, 7, 9, 10]],
])('numbers the questions with %o', (asked, numbers) => {
  const { mainDesc, willTarget, orthodonticImplant, remark, design } = questionTitles(asked)
  expect([mainDesc, willTarget, orthodonticImplant, remark, design].map(parseFloat)).toEqual(numbers)
})

it('leaves the answers of another kind of series behind', () => {
  const answers = { ...newDiagnosis(), willTarget: 2, badHabit: [3], isUsedJawPosition: true, childProductType: 2 }
  expect(fitToKind(answers, true)).toEqual({ ...answers, willTarget: 1 })
  expect(fitToKind(answers, false)).toEqual({ ...newDiagnosis(), willTarget: 2 })
})

it.each([
  [{}, { isUsedJawPosition: true }, false, false, false],
  [{}, { isUsedJawPosition: true }, true, true, true],
  [{ isGuideEnabled: true }, {}, false, true, false],
  [{ isGuideEnabled: true }, { hasGMF: null }, false, true, true],
  [{ isGuideEnabled: true, firstGMFInfo: true }, { hasGMF: 0 }, false, true, false],
  [{ isGuideEnabled: true, firstGMFInfo: true }, { hasGMF: 1 }, false, true, true],
])('rebuilt jaw: right %o, answers %o, full cycle %s', (guideMandible, answers, isCycle, takes, needs) => {
  expect(takesRebuildModels({ guideMandible }, answers, isCycle)).toBe(takes)
  expect(needsRebuildModels({ guideMandible }, answers, isCycle)).toBe(needs)
})

it.each([
  [0, '', false],
  [null, '', false],
  ['12', 12, true],
  ['12', '13', false],
])('stage %o and end-first stage %o', (stageId, endFirstStageId, same) => {
  expect(isEndFirstStage(stageId, endFirstStageId)).toBe(same)
})
