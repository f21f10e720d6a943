import type { Texts } from '@/utils/tableTypes'

/** Order type to the route of the wizard that creates such a case. */
export const CREATE_URL: Texts = {
  1: '/create/invisiblePages/create/create',
  2: '/create/dentureTeeth/create',
  3: '/createB/sportsBraces/create',
  4: '/createB/whiteBraces/create',
  5: '/createB/retainer/create',
  6: '/create/bracketGuide/create',
  7: '/create/removeAppliance/create',
  8: '/create/childCorrect/create',
  9: '/createB/removeDenture/create',
}

/** Order type to the route of its detail page, which takes `orderId` and `type`, the page of origin. */
export const DETAIL_URL: Texts = {
  1: '/order/invisiblePages/detail/detail',
  2: '/order/detail/index',
  3: '/order/detail/index',
  4: '/order/detail/index',
  5: '/order/detail/index',
  6: '/order/detail/index',
  7: '/order/detail/index',
  8: '/order/detail/index',
  9: '/order/detail/index',
}

/** The wizard of an aligner stage that begins the treatment anew; it takes `orderId` and `stageId`. */
export const RESTART_URL = '/create/invisiblePages/stageRestart/restartCreate'
