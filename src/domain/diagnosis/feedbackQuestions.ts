import type { Choice } from '@/utils/tableTypes'

/** What a stage feedback asks; its record stores the numbers. */

export const wearingList: Choice[] = [
  { type: 1, text: '矫治器贴合' },
  { type: 2, text: '矫治器不贴合' },
]

export const attachList: Choice[] = [
  { type: 1, text: '保留原有的全部附件' },
  { type: 2, text: '保留指定附件' },
  { type: 3, text: '由设计方案需要决定（推荐）' },
]

export const clearanceList: Choice[] = [
  { type: 1, text: '无' },
  { type: 2, text: '有' },
]

export const thisDesignList: Choice[] = [
  { type: 1, text: '不更改矫治设计' },
  { type: 2, text: '更改矫治设计' },
]

export const deglazeList: Choice[] = [
  { type: 1, text: '未进行片切' },
  { type: 2, text: '记录历史去釉量' },
  { type: 3, text: '已片切未记录' },
]

export const designList: Choice[] = [
  { type: 1, text: '不允许' },
  { type: 2, text: '允许' },
]

export const isGMFList: Choice[] = [
  { type: 0, text: '是，二期咬合调整' },
  { type: 1, text: '否，继续颌位重建' },
]

export const feedbackNotes = {
  wearing: '依据：3D动画移动与口内牙齿实际移动基本符合，矫治器与牙齿之间无明显错位',
  misfit: '需要提供全口硅橡胶模型，或全口数字模型文件',
  attach: '根据设计可能增加新的附件，根据设计对其他附件进行调整，所有附件均有可能被调整',
  thisDesign: '默认不改变上一期矫治设计，若有更改可能出现往复运动、矫治周期延长等不确定因素',
}

/** The questions that only some cases are asked. */
export interface AskedQuestions {
  /** About the aligners worn now, which a treatment that had ended does not have. */
  wearing: boolean
  mebrane: boolean
  tayuBuckle: boolean
  hasGMF: boolean
}

/** Numbered without gaps; `section` and `part` stand between a number and its title. */
export function feedbackTitles(
  { wearing, mebrane, tayuBuckle, hasGMF }: AskedQuestions,
  section = '.',
  part = section,
) {
  const check = wearing ? 2 : 1
  const attach = wearing ? 2 : 1
  const upgrade = check + 4
  const buckle = upgrade + Number(mebrane)
  const rebuild = buckle + Number(tayuBuckle)
  return {
    wearing: `1${section}当前矫治器佩戴情况`,
    check: `${check}${section}临床检查`,
    steps: `${check}.1${part}当前佩戴矫治器步骤`,
    attach: `${check}.${attach}${part}附件调整`,
    clearance: `${check}.${attach + 1}${part}牙列间隙`,
    except: `${check}.${attach + 2}${part}颞下颌关节是否存在异常`,
    other: `${check}.${attach + 3}${part}其他临床情况`,
    thisDesign: `${check + 1}${section}本次调整的设计要求`,
    deglaze: `${check + 2}${section}去釉量记录`,
    design: `${check + 3}${section}技师根据需要设计`,
    mebrane: `${upgrade}${section}矫治器膜片材料选择`,
    tayuBuckle: `${buckle}${section}升级牵引系统【棠岳扣】`,
    hasGMF: `${rebuild}${section}是否颌位重建结束，进入二期咬合调整`,
    followUpSec: `${rebuild + Number(hasGMF)}${section}后续矫治要求补充说明`,
  }
}
