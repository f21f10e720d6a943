import { type DesignPreference, defaultFormList, defaultTiemianList } from '@/domain/preferences/dentureDesign'

/** The id of the chosen option, by the question's text. */
type DesignAnswers = Record<string, number | undefined>

export const designQuestions = (isVeneer: boolean): readonly DesignPreference[] =>
  isVeneer ? defaultTiemianList : defaultFormList

/** Reads a design requirement such as "咬合关系：正常 0.3mm；缺牙区：卫生桥；". Older ones may shorten an answer. */
export function readDesign(text: string, questions: readonly DesignPreference[]): DesignAnswers {
  const told = new Map(text.split('；').map((line) => line.split('：') as [string, string | undefined]))
  return Object.fromEntries(
    questions.map(({ text: question, option }) => {
      const answer = told.get(question)
      const chosen = answer && option.find(({ value }) => value.includes(answer) || answer.includes(value))
      return [question, chosen ? chosen.id : undefined]
    }),
  )
}

export const writeDesign = (answers: DesignAnswers, questions: readonly DesignPreference[]): string =>
  questions
    .map(({ text, option }) => {
      const chosen = option.find(({ id }) => id === answers[text])
      return chosen ? `${text}：${chosen.value}；` : ''
    })
    .join('')
