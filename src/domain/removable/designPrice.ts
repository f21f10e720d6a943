import type { Cents } from '@/domain/pay/bill'
import type { Charge } from '@/domain/records/brand'
import type { DesignGroup, ImageRecord } from '@/domain/records/image'
import { toCents } from '@/utils/money'
import { dentureGroupTotal, fullDentureToothNum } from './fullDenturePrice'
import { WITH_TRAY } from './removeDentureOrder'

export interface PricedGroup extends DesignGroup {
  /** In yuan. */
  amount?: number
}

/** A removable denture with what each part of it costs, as a payment tells it. */
export interface PricedDesign {
  upRestoreDesignGroup?: PricedGroup[]
  downRestoreDesignGroup?: PricedGroup[]
  /** In yuan. */
  priceDetail?: { trayAmount?: number; digitalModelAmount?: number }
}

const MAILED = 0

/** What a brand asks for a tray or a digital model, in yuan. */
export const chargeFor = (name: '托盘费用' | '数字模型', charges: Charge[]): number =>
  charges.find(({ charge }) => charge === name)?.price ?? 0

/** Of a tooth in a special shade, in yuan. */
export const shadeCharge = (charges: Charge[]): number =>
  charges.find(({ project }) => project === '缺失牙牙色选泽')?.price ?? 0

/** `charges` are those of the brand. */
export function priceDesign(design: ImageRecord, charges: Charge[] = []): PricedDesign {
  const { orderProperty, modelChecked, upRestoreDesignGroup, downRestoreDesignGroup } = design
  const priced = (groups: DesignGroup[] = []) =>
    groups.map((group) => ({
      ...group,
      amount: dentureGroupTotal(group, shadeCharge(charges), fullDentureToothNum(group)),
    }))
  return {
    upRestoreDesignGroup: priced(upRestoreDesignGroup),
    downRestoreDesignGroup: priced(downRestoreDesignGroup),
    priceDetail: {
      trayAmount: WITH_TRAY.includes(Number(orderProperty)) ? chargeFor('托盘费用', charges) : 0,
      digitalModelAmount: modelChecked?.some((kind) => kind !== MAILED) ? chargeFor('数字模型', charges) : 0,
    },
  }
}

export function designTotal({ upRestoreDesignGroup, downRestoreDesignGroup, priceDetail }: PricedDesign): Cents {
  const groups = [upRestoreDesignGroup ?? [], downRestoreDesignGroup ?? []].flat()
  return groups.reduce((sum, { amount }) => sum + toCents(amount), extraCharges({ priceDetail }))
}

/** Tray and digital model. */
export const extraCharges = ({ priceDetail }: Pick<PricedDesign, 'priceDetail'>): Cents =>
  toCents(priceDetail?.trayAmount) + toCents(priceDetail?.digitalModelAmount)
