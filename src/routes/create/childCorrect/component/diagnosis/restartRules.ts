import { CHANGED_PLAN } from '@/domain/child/childDiagnosis'
import type { ChildCorrectRestart } from '@/domain/child/childRecords'
import { isEmpty } from '@/utils/values'
import { type Fault, diagnosisFaults } from './rules'

const ASKED = [
  { question: 'AIReport', name: 'AI辅助诊断分析报告', text: '请选择AI辅助诊断分析报告' },
  { question: 'currentWearType', name: '当前矫治器佩戴情况', text: '请选择当前矫治器佩戴情况' },
  { question: 'currentDesignType', name: '本次调整的设计要求', text: '请选择本次调整的设计要求' },
  { question: 'wearStep', name: '当前佩戴矫治器时期', text: '请填写当前佩戴矫治器时期' },
] as const

/** Told by the first diagnosis: nobody has to say again that nothing is wrong. */
const FINDINGS = ['TMJAbnormal', 'softTissueAbnormal'] as const

/** What a restart still asks for, the first thing in front. The findings count where the plan is to change. */
export function restartFaults(record: Partial<ChildCorrectRestart>): Fault[] {
  return [
    ...ASKED.filter(({ question }) => isEmpty(record[question]) || record[question] === 0),
    ...(record.currentDesignType === CHANGED_PLAN
      ? diagnosisFaults(record, ['target', 'badHabit', ...FINDINGS.filter((question) => record[question]?.length)])
      : []),
  ]
}
