import { isOnePiece } from '../productName'
import type { CrownDraft, ImplantDraft, PostCoreDraft } from './step'

/** The first thing that a row still lacks. */
export interface Gap {
  /** The field of the row. */
  field: string
  text: string
}

type Question = [isOpen: boolean, field: string, text: string]

const firstOf = (questions: Question[]): Gap | undefined => {
  const open = questions.find(([isOpen]) => isOpen)
  return open && { field: open[1], text: open[2] }
}

export const implantGap = ({ position, implantSystem, retention, edge }: ImplantDraft): Gap | undefined =>
  firstOf([
    [!implantSystem, 'implantType', `${position}牙位植体品牌未选择`],
    [!retention, 'retention', `${position}牙位固位方式未选择`],
    [!edge, 'edge', `${position}牙位基台边缘要求未选择`],
  ])

export const postCoreGap = (row: PostCoreDraft): Gap | undefined =>
  firstOf([
    [!row.textureType, 'texture', `桩核${row.position}牙位产品型号未选择`],
    [!row.positionColor, 'color', `${row.position}牙位桩核颜色未选择`],
    [!isOnePiece(row) && row.isHandle === null, 'isHandle', `桩核${row.position}牙位是否需要手柄未选择`],
  ])

export const crownGap = ({ position, textureType, positionColor, tryIn }: CrownDraft): Gap | undefined =>
  firstOf([
    [!textureType, 'texture', `${tryIn ? '试戴' : ''}${position}牙位产品型号未选择`],
    [!positionColor, 'color', `${tryIn ? '试戴' : ''}${position}牙位牙齿颜色未选择`],
  ])
