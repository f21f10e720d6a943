import { refuse } from '@/utils/submit'

/** Says why a tap has not paid: the sum has changed since, and is looked at first. */
export const tellNewSum = (): never => refuse('支付金额已变更，请确认后重新支付')
