const STEPS = [
  { name: 'images', words: ['照片', '影像', 'X片'] },
  { name: 'models', words: ['模型'] },
]

/** The step of a wizard in which data are corrected, by what the laboratory calls them when it refuses them. */
export const refusedStep = (dataType = ''): string | undefined =>
  STEPS.find(({ words }) => words.some((word) => dataType.includes(word)))?.name
