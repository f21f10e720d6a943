/** What an order's page leads to, or what can be done there. */
interface MenuItem {
  text: string
  icon: string
}

export interface RecordEntry extends MenuItem {
  /** What the page of records shows first. */
  type: 'dataDetail' | 'productRecord' | 'programRecord' | 'payRecord' | 'warranty'
}

export interface OrderAction extends MenuItem {
  /** Bears the number of questions that wait for the clinic. */
  isShowBadge?: boolean
  /** The way back, which the same tap offers while the order has this status. */
  recover?: { status: number; text: string; icon?: string }
}
