/** A place for one certain photo. Its name is the `photoName` under which the photo is stored. */
export interface PhotoSlot {
  engTitle: string
  title: string
  /** Shown while the slot is empty. */
  defaultIcon: string
}

const slots = (...rows: [engTitle: string, title: string, defaultIcon: string][]): readonly PhotoSlot[] =>
  rows.map(([engTitle, title, defaultIcon]) => ({ engTitle, title, defaultIcon }))

export const photoSlots = {
  faceUploadList: slots(
    ['faceSmile', '正面微笑照', 'icon-face_samile'],
    ['faceFront', '正面照', 'icon-face_front'],
    ['faceLateral', '侧面照', 'icon-face_lateral'],
    ['maxilla', '上颌颌面', 'icon-maxilla-01'],
    ['mandible', '下颌颌面', 'icon-mandible'],
    ['occlusionLeft', '口内左侧', 'icon-occlusion_left'],
    ['occlusionFront', '口内正面', 'icon-occlusion_front'],
    ['occlusionRight', '口内右侧', 'icon-occlusion_right-01'],
  ),
  childFaceUploadList: slots(
    ['bodyFront', '全身正面照', 'icon-quanshenzhengmianzhao'],
    ['bodyLeftLateral', '全身左侧面照', 'icon-quanshenzuocemianzhao'],
    ['bodyRightLateral', '全身右侧面照', 'icon-quanshenyoucemianzhao'],
    ['faceFront', '面部正面照', 'icon-face_front'],
    ['faceLeftLateral', '面部左侧侧面照', 'icon-a-zuoce45cemianzhao'],
    ['faceRightLateral', '面部右侧侧面照', 'icon-a-youce45cemianzhao'],
    ['maxilla', '上颌颌面', 'icon-maxilla-01'],
    ['occlusionFrontOpened', '口内正面打开咬合', 'icon-kouneizhengmiandakaiyaohe-01'],
    ['mandible', '下颌颌面', 'icon-mandible'],
    ['occlusionLeft', '口内左侧', 'icon-occlusion_left'],
    ['occlusionFront', '口内正面', 'icon-occlusion_front'],
    ['occlusionRight', '口内右侧', 'icon-occlusion_right-01'],
  ),
  xPhonts: slots(['xrayPanoramic', '全景片', 'icon-x-panorama-01'], ['xrayLateral', '侧位片', 'icon-ceweipian']),
  /** After the jaw has been brought into its new position. */
  faceUploadList_GMF: slots(
    ['faceFront_GMF', '颌位重建后正面像', 'icon-face_front'],
    ['faceLateral_GMF', '颌位重建后侧面照', 'icon-face_lateral'],
    ['compoundOverjet_GMF', '颌位重建后口内覆合覆盖像', 'icon-occlusion_front'],
    ['occlusionLeft_GMF', '颌位重建后口内左侧', 'icon-occlusion_left'],
    ['occlusionFront_GMF', '颌位重建后口内正面', 'icon-occlusion_front'],
    ['occlusionRight_GMF', '颌位重建后口内右侧', 'icon-occlusion_right-01'],
  ),
}

/** Lists without fixed places. */
export const freeLists = ['other', 'notPhoto', 'imagePool'] as const
export type FreeList = (typeof freeLists)[number]

/** Which groups of photos a case asks for or shows. */
export type PhotoOptions = { [Group in keyof typeof photoSlots | 'other' | 'notPhoto']?: boolean }

export function faceSlots({ faceUploadList, childFaceUploadList }: PhotoOptions = {}): readonly PhotoSlot[] {
  if (faceUploadList) return photoSlots.faceUploadList
  return childFaceUploadList ? photoSlots.childFaceUploadList : []
}
