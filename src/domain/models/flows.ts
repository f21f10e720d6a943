import { type OrderType, PRODUCT } from '@/domain/products'

export type Jaw = 'upper' | 'lower'

/** The jaws of which a scan must be there, or else the archive; `或`: one of them will do. */
export interface FileRule {
  jaws: readonly Jaw[]
  joinedBy: '和' | '、' | '或'
}

interface ModelFlow {
  orderType: OrderType
  files?: FileRule
  /** The work may go on from the earlier model: the texts of that choice and of a new one. */
  rework?: readonly [earlier: string, fresh: string]
  /** Models may be mailed and sent as scans at once. */
  severalWays?: boolean
  /** The brand may charge for the work on a scan. */
  chargesScans?: boolean
}

const both: Jaw[] = ['upper', 'lower']
const jaws: FileRule = { jaws: both, joinedBy: '和' }
const aligner: FileRule = { jaws: both, joinedBy: '、' }
const anyJaw: FileRule = { jaws: both, joinedBy: '或' }
const rework = ['原模型返工', '新模型返工'] as const

/** The case flows that take models. Their words go to the address list and the upload page too. */
const flows = {
  create: { orderType: PRODUCT.aligner, files: aligner },
  restartCreate: { orderType: PRODUCT.aligner, files: aligner, rework: ['已佩戴步数重启', '提交新模型重启'] },
  overTreat: { orderType: PRODUCT.aligner, files: jaws },
  overTreatReceive: { orderType: PRODUCT.aligner },
  dentureTeeth: { orderType: PRODUCT.denture, files: anyJaw, severalWays: true },
  dentureTeethOverAgain: { orderType: PRODUCT.denture, files: anyJaw, rework },
  dentureTryOnFeedback: { orderType: PRODUCT.denture, files: anyJaw, rework: ['原模型制作', '新模型制作'] },
  sportsBraces: { orderType: PRODUCT.sportsBraces, files: { jaws: ['upper'], joinedBy: '和' } },
  whiteBraces: { orderType: PRODUCT.whiteBraces },
  retainer: { orderType: PRODUCT.retainer },
  bracketGuide: { orderType: PRODUCT.bracketGuide, files: jaws },
  removeAppliance: { orderType: PRODUCT.appliance },
  removeApplianceOverAgain: { orderType: PRODUCT.appliance, files: jaws, rework },
  childCorrect: { orderType: PRODUCT.child, files: jaws },
  removeDenture: { orderType: PRODUCT.removable, files: jaws, chargesScans: true },
  removeDentureTeethOverAgain: { orderType: PRODUCT.removable, files: jaws, rework },
} satisfies Record<string, ModelFlow>

export type ModelFlowKey = keyof typeof flows

export const modelFlows: Readonly<Record<ModelFlowKey, ModelFlow>> = flows

/** Of fixed dentures all enclosures are listed; elsewhere a bite record tells others that the models are mailed. */
export const listsEnclosures = (flow: ModelFlowKey): boolean => modelFlows[flow].orderType === PRODUCT.denture
