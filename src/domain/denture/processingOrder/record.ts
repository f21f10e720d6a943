import { dentureAnswers } from '@/domain/preferences/preferFormat'
import type { BrandProducts } from '@/domain/records/brand'
import type { ImageRecord } from '@/domain/records/image'
import type { DentureRequirement } from '@/domain/records/requirement'
import { confirmDeliveryFormat } from '../confirmDelivery'
import { readRemark, remarkFor } from '../produceRemark'
import { hasDesignPlan } from '../productStep/designPlan'
import { readRequirement } from '../requirement'
import type { OrderedProduct } from './rows'
import { type Stored, writeRows } from './stored'

type Preferences = Parameters<typeof dentureAnswers>[0]

export const hasPlan = ({ dentures, implants, postCore }: Stored): boolean =>
  hasDesignPlan({ tableData: dentures, explantData: implants, postCoreData: postCore })

/** What is asked before production and before shipping, as long as the dentist hasn't chosen. */
const usualChoices = (products: Stored, preferences: Preferences) => ({
  dentureProgramDecision: !hasPlan(products),
  confirmDelivery: confirmDeliveryFormat(
    {},
    { content: dentureAnswers(preferences) },
    '',
    products.dentures,
    products.implants,
  ),
})

/** A choice is what differs from the usual one. It stays when the products change, as long as they allow it. */
function choicesFor(products: Stored, record: ImageRecord, preferences: Preferences) {
  const { dentureProgramDecision, confirmDelivery } = record
  const before = usualChoices(readRequirement(record.produceRequirement), preferences)
  const usual = usualChoices(products, preferences)
  const isPlanChosen = hasPlan(products) && dentureProgramDecision === !before.dentureProgramDecision
  // Whoever asked to see photos is asked, whatever else changes.
  const isDeliveryChosen =
    confirmDelivery === 1 || (confirmDelivery ?? before.confirmDelivery) !== before.confirmDelivery
  return {
    dentureProgramDecision: isPlanChosen ? dentureProgramDecision : usual.dentureProgramDecision,
    confirmDelivery: isDeliveryChosen ? confirmDelivery : usual.confirmDelivery,
  }
}

export const writeRequirement = (
  rows: OrderedProduct[],
  colorimetric: string[],
  offer: BrandProducts,
): DentureRequirement => ({
  markUp: offer.brandRights?.markUp ?? {},
  subsDeposit: offer.subsDeposit ?? '',
  colorimetric,
  ...writeRows(rows, offer),
})

/** Whether the clinic sends the implant analogs itself; as long as it hasn't chosen, it borrows them. */
export const sendsAnalogs = ({ postSubs }: ImageRecord): boolean => postSubs ?? false

/** The image record with other products. */
export function withProducts(
  record: ImageRecord,
  { rows, photos }: { rows: OrderedProduct[]; photos: string[] },
  offer: BrandProducts,
  preferences: Preferences,
): ImageRecord {
  const requirement = writeRequirement(rows, photos, offer)
  return {
    ...record,
    ...choicesFor(requirement, record, preferences),
    postSubs: sendsAnalogs(record),
    produceRemark: remarkFor(requirement.implants, readRemark(record.produceRemark)),
    dentureInfo: JSON.stringify({ orderProperty: rows.some(({ detailType }) => detailType !== 1) ? '种植' : '常规' }),
    produceRequirement: JSON.stringify(requirement),
  }
}
