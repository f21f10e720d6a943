import type { Component } from 'vue'
import type { PaidKind } from '@/api/payInfo'
import AdditionalProduction from './cards/AdditionalProduction.vue'
import BracketGuide from './cards/BracketGuide.vue'
import ChildCorrect from './cards/ChildCorrect.vue'
import Denture from './cards/Denture.vue'
import InvisibleRestart from './cards/InvisibleRestart.vue'
import PriceDifference from './cards/PriceDifference.vue'
import RemoveAppliance from './cards/RemoveAppliance.vue'
import RemoveDenture from './cards/RemoveDenture.vue'
import Retainer from './cards/Retainer.vue'
import SportsBraces from './cards/SportsBraces.vue'
import WhiteBraces from './cards/WhiteBraces.vue'

/** What is bought with each kind of payment; the plan of an aligner case has more to it than a card. */
export const CARDS: Readonly<Record<Exclude<PaidKind, 'invisibleOrder'>, Component>> = {
  additionalProduction: AdditionalProduction,
  invisibleRestart: InvisibleRestart,
  expertServices: PriceDifference,
  invisibleSeriesUpgrade: PriceDifference,
  invisibleExceedLimitStep: PriceDifference,
  dentureTeeth: Denture,
  sportsBraces: SportsBraces,
  whiteBraces: WhiteBraces,
  retainer: Retainer,
  bracketGuide: BracketGuide,
  removeAppliance: RemoveAppliance,
  priceDifference: PriceDifference,
  childCorrect: ChildCorrect,
  removeDenture: RemoveDenture,
}
