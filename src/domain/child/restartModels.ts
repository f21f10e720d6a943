export const NEW_MODELS = 2

/** From what a child's treatment begins anew. */
export const oldModelOptions = [
  { text: '使用原有数据', type: 1 },
  { text: '提交使用新的模型', type: NEW_MODELS },
]
