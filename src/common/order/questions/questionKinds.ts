/** A notice to be acknowledged. */
const NOTICE = 3
/** Whether shape and colour are right, before the product is shipped. */
export const SHAPE_AND_COLOUR = 4

const shipping = { question: '确认形态和颜色没有问题，可以发货？', feedback: '反馈生产', confirm: '确认发货' }
const notice = { question: '再次确认，我已知晓！', feedback: '反馈', confirm: '确认' }

/** What the two ways to answer are called, and what is asked before a confirmation. */
export const wordsOf = (type?: number) => (type === SHAPE_AND_COLOUR ? shipping : notice)

/** Other messages only tell something. */
export const wantsAnswer = (type?: number) => type === NOTICE || type === SHAPE_AND_COLOUR
