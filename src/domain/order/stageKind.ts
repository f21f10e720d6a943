const WORDS = { first: '初诊', restart: '重启', rework: '返工', tryIn: '试戴', end: '结束治疗' }

/** What a stage is for, which its name alone tells. */
export const isStage = (kind: keyof typeof WORDS, name: string | undefined): boolean =>
  Boolean(name?.includes(WORDS[kind]))

/** By this `stageType` an order tells that a restart is its current stage. */
export const RESTART = 2
