import { type OrderType, PRODUCT } from '@/domain/products'

/** Model files of which one of each group must be there, or else the archive. */
interface FileRule {
  groups: string[][]
  message: string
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

export type Jaw = 'upper' | 'lower'

const JAWS = { upper: { file: 'fileMaxilla', name: '上颌' }, lower: { file: 'fileMandible', name: '下颌' } }

/** A scan of each of these jaws. */
export const jawFiles = (jaws: readonly Jaw[]): FileRule => ({
  groups: jaws.map((jaw) => [JAWS[jaw].file]),
  message: `请上传${jaws.map((jaw) => JAWS[jaw].name).join('和')}模型`,
})
const jaws = jawFiles(['upper', 'lower'])
const aligner = { ...jaws, message: '请上传上颌、下颌模型' }
const anyJaw: FileRule = { groups: [['fileMaxilla', 'fileMandible']], message: '请上传上颌或下颌模型' }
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
  sportsBraces: { orderType: PRODUCT.sportsBraces, files: jawFiles(['upper']) },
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

/** Fixed dentures and implant crowns. */
export const isDentureFlow = (flow: ModelFlowKey) => modelFlows[flow].orderType === PRODUCT.denture
