import { reactive } from 'vue'
import type { Option } from '@/common/ui/option'
import { type ChoiceRow, treatedRows } from '@/domain/diagnosis/choiceRow'
import type { DiagnosisInfo } from '@/domain/diagnosis/record'
import { SUB_QUESTIONS, chosen } from '@/domain/diagnosis/subQuestions'
import type { Opened } from './answers'

interface AskedRow extends ChoiceRow {
  value: number[]
}

/** The answers to a sub-question while it is open; the form gets them when they are confirmed. */
export function useSubQuestion(info: DiagnosisInfo, { parent, answer }: Opened) {
  const { title, rows, exclusive } = SUB_QUESTIONS[parent]![answer]
  const asked = reactive<AskedRow[]>(
    treatedRows(rows, info.willTarget).map((row) => ({ ...row, value: chosen(info, row) })),
  )

  function offered(row: AskedRow): Option<number>[] {
    if (!exclusive) return row.list
    const taken = asked.filter((other) => other !== row).flatMap(({ value }) => value)
    return row.list.map((option) => ({ ...option, disabled: taken.includes(option.type) }))
  }

  /** By field, as the record keeps them; undefined while nothing is chosen. */
  function result(): Partial<DiagnosisInfo> | undefined {
    if (asked.every(({ value }) => !value.length)) return undefined
    const answers: Record<string, unknown> = {}
    for (const { field, at, multiple, value } of asked) {
      const own = multiple ? value : (value[0] ?? null)
      if (at === undefined) answers[field] = own
      else answers[field] = [...((answers[field] as unknown[]) ?? []), own]
    }
    return answers
  }

  return { title, asked, offered, result }
}
