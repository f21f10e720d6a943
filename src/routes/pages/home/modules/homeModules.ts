import type { Component } from 'vue'
import CreateOrder from './CreateOrder.vue'
import DemoCases from './DemoCases.vue'
import OrderReminder from './OrderReminder.vue'
import PlansToConfirm from './PlansToConfirm.vue'
import ProductionInfo from './ProductionInfo.vue'

/**
 * What a clinic can have on its home tab, by the id under which its arrangement is stored. A module loads when it is
 * built and whenever the tab is shown again, and leads to its own list.
 */
export const homeModules: Record<string, Component> = {
  1: CreateOrder,
  2: ProductionInfo,
  3: OrderReminder,
  4: PlansToConfirm,
  5: DemoCases,
}
