import { describe, expect, it } from 'vitest'
import { type DiagnosisInfo, type DiagnosisKey, newDiagnosis } from '@/domain/diagnosis/record'
import { detailText } from '@/domain/diagnosis/subQuestions'
import { type Opened, giveAnswer, takeBack } from '@/routes/create/invisiblePages/component/diagnosis/answers'
import { fitToSeries } from '@/routes/create/invisiblePages/component/diagnosis/series'
import { toggleGap, toggleTooth } from '@/routes/create/invisiblePages/component/diagnosis/toothMarks'
import { useSubQuestion } from '@/routes/create/invisiblePages/component/diagnosis/useSubQuestion'

const withAnswers = (answers: Partial<DiagnosisInfo>) => ({ ...newDiagnosis(), ...answers })

describe('dependent answers', () => {
  it.each<[Partial<DiagnosisInfo>, DiagnosisKey, unknown, Partial<DiagnosisInfo>, Opened?]>([
    [{ cover: 2 }, 'cover', 2, { cover: null }],
    [{ noMoveTooth: 1 }, 'noMoveTooth', 1, {}],
    [
      { coverTooth: 2, coverToothChild1: [null, [9]] },
      'coverTooth',
      2,
      { coverTooth: null, coverToothChild1: [null, []] },
    ],
    [
      { coverTooth: 2, coverToothChild1: [6, []] },
      'coverTooth',
      4,
      { coverTooth: 4, coverToothChild1: [null, []] },
      { parent: 'coverTooth', answer: 4 },
    ],
    [
      { sagittalLeft: 2, sagittalLeftChild: [6] },
      'sagittalLeft',
      2,
      { sagittalLeftChild: [] },
      { parent: 'sagittalLeft', answer: 2 },
    ],
    [{ sagittalLeft: 2, sagittalLeftChild: [6] }, 'sagittalLeft', 1, { sagittalLeft: 1, sagittalLeftChild: [] }],
    [{ center: 2, centerUpChild: 5 }, 'center', 1, { center: 1, centerUpChild: null }],
    [
      { orthodonticImplant: 3, orthodonticImplantChild: [4] },
      'orthodonticImplant',
      2,
      { orthodonticImplant: 2 },
      { parent: 'orthodonticImplant', answer: 2 },
    ],
    [
      { orthodonticImplant: 2, orthodonticImplantChild: [4] },
      'orthodonticImplant',
      1,
      { orthodonticImplant: 1, orthodonticImplantChild: [] },
    ],
    // Spacing and crowding are two questions.
    [{ clearanceUp: 1, crowdedUpChild: [[1], [], []] }, 'clearanceUp', 1, { clearanceUp: null }],
    [{ crowdedUp: [1] }, 'crowdedUp', [1, 3], { crowdedUp: [1, 3] }, { parent: 'crowdedUp', answer: 3 }],
    [
      { crowdedUp: [3, 4], crowdedUpChild: [[1], [], []], crowdedUpChild2: [9] },
      'crowdedUp',
      [4],
      { crowdedUp: [4], crowdedUpChild: [[], [], []] },
    ],
    [
      { childProductType: 2, childProduct: [{ id: 1, productName: 'A', num: 1 }] },
      'childProductType',
      1,
      { childProductType: 1, childProduct: [] },
    ],
    [{ design: 1, cover: 2, remark: '记', orthodonticImplant: 1 }, 'design', 2, { design: 2, cover: null }],
    [{ design: 1, cover: 2 }, 'design', 1, {}],
    [
      { crowdedUp: [1], crowdedDown: [1], clearanceDown: 2, centerDownChild: 8 },
      'willTarget',
      2,
      { willTarget: 2, crowdedDown: [], clearanceDown: null, centerDownChild: null },
    ],
  ])('%o, %s → %o', (before, key, value, changes, opens) => {
    const info = withAnswers(before)
    expect(giveAnswer(info, key, value)).toEqual(opens)
    expect(info).toEqual(withAnswers({ ...before, ...changes, dental: info.dental }))
  })

  it.each<[Partial<DiagnosisInfo>, Opened, Partial<DiagnosisInfo>]>([
    [{ crowdedDown: [1, 3] }, { parent: 'crowdedDown', answer: 3 }, { crowdedDown: [1] }],
    [{ center: 2, centerUpChild: 5, centerDownChild: 7 }, { parent: 'center', answer: 2 }, {}],
    [{ orthodonticImplant: 2, orthodonticImplantChild: [4] }, { parent: 'orthodonticImplant', answer: 2 }, {}],
  ])('leaves nothing of %o when its sub-question is dismissed', (before, opened, left) => {
    const info = withAnswers(before)
    takeBack(info, opened)
    expect(info).toEqual(withAnswers(left))
  })
})

describe('marks on the teeth', () => {
  const PLACES: Record<string, [number, number]> = {
    11: [2, 7],
    12: [2, 6],
    21: [3, 0],
    28: [3, 7],
    55: [0, 0],
    31: [5, 0],
  }
  const gaps = ({ dental }: DiagnosisInfo) =>
    dental
      .flat()
      .filter(({ clearance }) => clearance)
      .map(({ fdi }) => fdi)
      .join(' ')

  it.each([
    ['11', '11 21', [1]],
    ['28', '28', [1]],
    ['55', '55', []],
    ['11 11', '', [1]],
    // The gap beside a neighbour that still goes stays.
    ['11 12 12', '11 21', [1]],
    ['11 21 11', '21 22', [1]],
  ])('extracting %s leaves gaps at %s', (taps, left, ticked) => {
    const info = newDiagnosis()
    for (const fdi of taps.split(' ')) toggleTooth(info, ...PLACES[fdi], 'exelcymosisInfo')
    expect([gaps(info), info.clearanceCheck]).toEqual([left, ticked])
  })

  it('takes every other mark from a tooth that goes, and all from a jaw that is not treated', () => {
    const info = newDiagnosis()
    toggleTooth(info, 2, 7, 'noMoveTooth')
    toggleTooth(info, 2, 7, 'exelcymosisInfo')
    toggleTooth(info, 5, 0, 'noDesignTooth')
    expect(info.dental[2][7]).toMatchObject({ noMoveTooth: false, exelcymosisInfo: true })
    giveAnswer(info, 'willTarget', 2)
    expect(info.dental[2][7].exelcymosisInfo).toBe(true)
    expect(info.dental[5][0]).toMatchObject({ noDesignTooth: false, toothInfo: false })
  })

  it('takes back what was to be extracted, gaps and all, once none of it is', () => {
    const info = newDiagnosis()
    giveAnswer(info, 'extractTooth', 2)
    for (const fdi of ['55', '12', '11']) toggleTooth(info, ...PLACES[fdi], 'exelcymosisInfo')
    giveAnswer(info, 'extractTooth', 1)
    expect(info.dental).toEqual(newDiagnosis().dental)
  })

  it('ticks gaps in the treated jaw only, and none at a tooth that goes', () => {
    const info = newDiagnosis()
    const { dental } = info
    toggleGap(dental, 2, dental[5][0], 8, 'bottom')
    toggleGap(dental, 2, dental[3][1], 9, 'top')
    expect(gaps(info)).toBe('22')
    toggleTooth(info, 3, 1, 'exelcymosisInfo')
    toggleGap(dental, 1, dental[3][1], 9, 'top')
    expect(gaps(info)).toBe('22 23')
  })
})

describe('what the series decides', () => {
  const offers = (upgrade: object) => ({
    isCycle: false,
    buckleOrdered: false,
    rights: { mebrane: { isEnabled: true, isUpGrade: 2 }, tayuBuckle: { isEnabled: true, ...upgrade } },
  })
  it.each([
    [{}, { isCycle: false, buckleOrdered: false, rights: {} }, [null, null]],
    [{}, offers({ isUpGrade: -1 }), [2, null]],
    [{ mebrane: 1, tayuBuckle: 0 }, offers({ isUpGrade: 1 }), [1, 0]],
    [{ tayuBuckle: 0 }, offers({ isUpGrade: 1, disabled: true }), [2, 1]],
    [{ tayuBuckle: 0 }, { ...offers({ isUpGrade: 0 }), buckleOrdered: true }, [2, 1]],
    [{ mebrane: 2, tayuBuckle: 0 }, { isCycle: true, buckleOrdered: false, rights: {} }, [null, 1]],
  ])('%o in %o', (given, series, upgrades) => {
    const { mebrane, tayuBuckle } = fitToSeries(withAnswers(given), series)
    expect([mebrane, tayuBuckle]).toEqual(upgrades)
  })

  it.each([
    [{ isGuideEnabled: true, firstGMFInfo: true }, 1],
    [{ isGuideEnabled: true }, null],
  ])('whether the jaw is rebuilt, with the right %o', (guideMandible, hasGMF) => {
    const series = { isCycle: false, buckleOrdered: false, rights: { guideMandible } }
    expect(fitToSeries(withAnswers({ hasGMF: 1 }), series)).toMatchObject({ hasGMF })
  })
})

describe('sub-questions', () => {
  function answered(info: DiagnosisInfo, opened: Opened, choices: number[][]) {
    const { asked, result } = useSubQuestion(info, opened)
    choices.forEach((value, row) => (asked[row].value = value))
    return result()
  }

  it.each<[Opened, number[][], Partial<DiagnosisInfo> | undefined, string]>([
    [{ parent: 'sagittalLeft', answer: 3 }, [[]], undefined, ''],
    [{ parent: 'sagittalLeft', answer: 3 }, [[9, 8]], { sagittalLeftChild: [9, 8] }, '邻面去釉 拔牙'],
    [{ parent: 'coverTooth', answer: 2 }, [[], [9]], { coverToothChild1: [null, [9]] }, '其他方式'],
    [
      { parent: 'lastTooth', answer: 2 },
      [[3], [6]],
      { lastToothChild: 3, lastToothChildCheckBox: [6] },
      '只上颌颊倾/舌倾 交互牵引辅助',
    ],
    [{ parent: 'center', answer: 2 }, [[5]], { centerUpChild: 5, centerDownChild: null }, '上颌：向患者左侧移动'],
    [
      { parent: 'crowdedUp', answer: 3 },
      [[1], [], [4]],
      { crowdedUpChild: [[1], [], [4]] },
      '首选左侧前牙 不片右侧后牙',
    ],
  ])('%o answered %o', (opened, choices, result, text) => {
    const info = newDiagnosis()
    expect(answered(info, opened, choices)).toEqual(result)
    expect(detailText({ ...info, ...result }, opened.parent)).toBe(text)
  })

  it('asks about the treated jaws, and bars a side in the rows that have not chosen it', () => {
    const center = { parent: 'center', answer: 2 } as const
    const jaws = (willTarget: number | null) =>
      useSubQuestion(withAnswers({ willTarget }), center).asked.map(({ jaw }) => jaw)
    expect([null, 1, 2, 3].map(jaws)).toEqual([[2, 3], [2, 3], [2], [3]])

    const { asked, offered } = useSubQuestion(newDiagnosis(), { parent: 'crowdedUp', answer: 3 })
    asked[0].value = [1]
    expect(asked.map((row) => offered(row).map(({ disabled }) => disabled))).toEqual([
      [false, false, false, false],
      [true, false, false, false],
      [true, false, false, false],
    ])
  })
})
