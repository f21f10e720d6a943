import type { Component } from 'vue'
import type { Batch } from '@/api/production'
import type { Plan } from '@/api/stage'
import type { LabelRow } from '@/common/pay/LabelRows.vue'
import { applianceSections } from '@/common/schedule/applianceSections'
import type { AskRework } from '@/common/schedule/askRework'
import { childSections } from '@/common/schedule/childSections'
import type { Panel, ScheduleView, Section } from '@/common/schedule/section'
import { type OrderType, PRODUCT } from '@/domain/products'
import type { Id } from '@/utils/values'
import { applianceRows, childRows, dentureRows, jawRows, removableRows, retainerRows, upperRows } from './producedRows'
import BracketGuide from './records/BracketGuide.vue'
import ChildCorrect from './records/ChildCorrect.vue'
import Denture from './records/Denture.vue'
import RemoveAppliance from './records/RemoveAppliance.vue'
import RemoveDenture from './records/RemoveDenture.vue'
import Retainer from './records/Retainer.vue'
import SportsBraces from './records/SportsBraces.vue'
import WhiteBraces from './records/WhiteBraces.vue'
import { braces, retainer } from './schedule/bracesSections'
import { bracketGuideSections } from './schedule/bracketGuideSections'
import { dentureSections } from './schedule/dentureSections'
import { removableSections } from './schedule/removableSections'

/** What the buttons of a schedule open. */
export interface SchedulePopups {
  refunds: (payInfoIds: string) => unknown
  cancel: (dataId: Id) => unknown
  tryRework: () => unknown
  rework: AskRework
}

/** What an order's page and its records have of their own. */
interface ProductPage {
  /** Shows what the clinic has sent for a stage; its props are `StageRecords`. */
  card: Component
  /** A diagnosis was sent too. */
  diagnosed?: true
  schedule: (view: ScheduleView, popups: SchedulePopups, plans: Plan[]) => Section[]
  /** Which panel of the schedule a load opens where none waits for the clinic; else the first. */
  opens?: (panels: Panel[]) => Panel | undefined
  /** The newest stage is shown alone. */
  stageless?: true
  /** What a batch is made of; `typeName` is that of the order's type. */
  batch: (batch: Batch, typeName: string) => LabelRow[]
  /** Beside what every order offers. */
  offers: readonly Offer[]
}

export type Offer = 'productRecord' | 'programRecord' | 'warranty' | 'afterSaleRework' | 'restart' | 'attachProduction'

const madeAtOnce = { stageless: true, offers: ['productRecord'] } as const

/** Aligners have pages of their own. */
const PRODUCT_PAGES: Readonly<Record<Exclude<OrderType, typeof PRODUCT.aligner>, ProductPage>> = {
  [PRODUCT.denture]: {
    card: Denture,
    schedule: (view, { refunds, cancel }) => dentureSections(view, { openRefunds: refunds, openCancel: cancel }),
    batch: dentureRows,
    offers: ['productRecord', 'programRecord', 'warranty', 'afterSaleRework'],
  },
  [PRODUCT.retainer]: { ...madeAtOnce, card: Retainer, schedule: () => retainer, batch: retainerRows },
  [PRODUCT.sportsBraces]: { ...madeAtOnce, card: SportsBraces, schedule: () => braces, batch: upperRows },
  [PRODUCT.whiteBraces]: { ...madeAtOnce, card: WhiteBraces, schedule: () => braces, batch: jawRows },
  [PRODUCT.bracketGuide]: {
    card: BracketGuide,
    diagnosed: true,
    schedule: (_view, _popups, plans) => bracketGuideSections(plans),
    batch: jawRows,
    offers: ['programRecord'],
  },
  [PRODUCT.appliance]: {
    card: RemoveAppliance,
    diagnosed: true,
    schedule: (_view, { rework, refunds }) => applianceSections(rework, refunds),
    batch: applianceRows,
    offers: ['productRecord', 'programRecord', 'warranty', 'afterSaleRework'],
  },
  [PRODUCT.child]: {
    card: ChildCorrect,
    diagnosed: true,
    schedule: (_view, { refunds }) => childSections(refunds),
    opens: (panels) => panels.find(({ isCurrent }) => isCurrent) ?? panels[0],
    batch: childRows,
    offers: ['productRecord', 'programRecord', 'warranty', 'restart', 'attachProduction'],
  },
  [PRODUCT.removable]: {
    card: RemoveDenture,
    schedule: (view, { rework, tryRework }) => removableSections(view, rework, tryRework),
    batch: removableRows,
    offers: ['productRecord', 'programRecord', 'warranty', 'afterSaleRework'],
  },
}

/** None for an aligner case, to which a link may lead all the same. */
export const pageOf = (orderType: OrderType): ProductPage | undefined =>
  PRODUCT_PAGES[orderType as keyof typeof PRODUCT_PAGES]
