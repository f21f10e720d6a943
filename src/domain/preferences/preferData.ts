import type { PreferenceItem, PreferenceOption } from './preferenceItem'

const finalBite: Partial<PreferenceOption> = {
  type: 'number',
  min: -1,
  max: 3,
  placeholder: '请输入范围值：-1~3',
  sufLabel: 'mm',
  therebe: 150,
}

const untilStep: Partial<PreferenceOption> = {
  type: 'number',
  min: 1,
  max: 10,
  placeholder: '请输入范围值1~10',
  sufLabel: '步',
  therebe: 130,
}

/** What a clinic can prefer for its aligners. */
export const preferData: PreferenceItem[] = [
  {
    key: 1,
    label: '牙位记录法',
    mode: 'radio',
    illustrate: '默认使用国际牙科联盟牙位标记法。<br/>您选择的牙位记录法将应用于门诊的所有治疗方案。',
    option: [
      { id: 1, preLabel: '国际牙科联盟牙位标记法（18-48）' },
      { id: 2, preLabel: '国际通用标记法（1-32）' },
      { id: 0, preLabel: 'Palmer牙位标记法（UR8-LR8）' },
    ],
  },
  {
    key: 2,
    label: '游离端牙位形态异常处理方式（印模/扫描中出现游离端形态异常）',
    mode: 'radio',
    illustrate:
      '此偏好应用于新订单和已有订单。<br/>游离端磨牙变形、无法识别时，部分选项会对印模数据进行处理；模型异常时，仍建议重新取模或扫描。<br/>包裹末端磨牙的近中部分，通常可以防止其过度伸长。',
    option: [
      {
        id: 0,
        preLabel: '矫治器不包裹',
        prompt:
          '游离端磨牙的远中部分将被修剪，矫治器只包裹近中部分牙冠，以防止该牙过度伸长。<br/>如修剪后仍有变形，将从模型上去除变形的末端磨牙，使矫治器能够就位。<br/>由此产生的情况由医生处理。',
      },
      {
        id: 1,
        preLabel: '设计师修整后纳入矫治',
        prompt:
          '设计师修整的牙齿形态无法与口内完全一致，矫治器可能不完全就位或压迫牙龈。<br/>由此产生的情况由医生处理。',
      },
      { id: 2, preLabel: '不要使用异常数据，将问题反馈给我' },
    ],
  },
  {
    key: 3,
    label: '双颌治疗',
    mode: 'radio',
    illustrate: '默认上下颌均按照最快移动速度设计。<br/>如需上下颌步数相同，其中一颌的移动速度需要放慢。',
    option: [
      { id: 0, preLabel: '上下颌同时开始同时结束步骤' },
      { id: 1, preLabel: '上下颌按照最快移动速度设计' },
    ],
  },
  {
    key: 4,
    label: '是否设计过矫正',
    mode: 'radio',
    illustrate:
      '默认由设计师根据病例需要，对前牙3-3设计过矫正。<br/>过矫正是将牙齿移动到超过临床理想位置的位置，用于较难实现的移动、预计实际移动会落后于模拟的情况，以及防止复发。',
    option: [
      { id: 0, preLabel: '设计前牙3-3的过矫正' },
      { id: 1, preLabel: '设计全口的过矫正' },
      { id: 2, preLabel: '根据病例不同按需设计' },
    ],
  },
  {
    key: 5,
    label: '关于智齿的处理',
    mode: 'radio',
    illustrate: '默认由设计师根据模型数据，选择性地包裹智齿。',
    option: [
      { id: 0, preLabel: '设计拔除，矫治器不包裹' },
      { id: 1, preLabel: '不设计拔除，矫治器包裹' },
      { id: 2, preLabel: '根据病例不同按需设计' },
    ],
  },
  {
    key: 7,
    label: '终末位咬合接触',
    mode: 'radio',
    illustrate: '默认方案的终末位为正常咬合。<br/>您可以根据临床经验，选择其他的终末位咬合接触。',
    option: [
      { id: 0, preLabel: '正常咬合' },
      { id: 1, preLabel: '前牙咬合重，后牙咬合轻' },
      { id: 2, preLabel: '前牙咬合轻，后牙咬合重' },
      { id: 3, preLabel: '根据病例不同按需设计' },
    ],
  },
  {
    key: 9,
    label: '假牙空泡',
    mode: 'radio',
    illustrate:
      '默认在4mm及以上的拔牙间隙内设计假牙空泡，其形态参照邻牙，与邻牙之间不留间隙。<br/>3/4假牙空泡与邻牙之间留有一定间隙，使矫治器与邻牙的接触面更多，固位更好。',
    option: [
      { id: 0, preLabel: '拔牙后不设计假牙空泡' },
      { id: 1, preLabel: '全尺寸假牙空泡' },
      { id: 2, preLabel: '3/4假牙空泡' },
    ],
  },
  {
    key: 10,
    label: '扩弓量的接受范围',
    mode: 'radio',
    illustrate:
      '请设置您可以接受的单象限扩弓量。<br/>默认单象限整体扩弓不超过2mm；单颗牙的颊舌向倾斜不计入其中，按照牙弓形态设计。',
    option: [
      { id: 0, preLabel: '单象限扩弓不超过2mm' },
      { id: 1, preLabel: '单象限扩弓可超过2mm' },
    ],
  },
  {
    key: 11,
    label: '笑线设计',
    mode: 'radio',
    illustrate: '各系列默认的笑线设计：中切牙切端平齐，侧切牙短0.5mm，尖牙与中切牙平齐。',
    option: [
      { id: 0, preLabel: '侧切牙低于中切牙0.5mm，尖牙低于侧切牙0.5mm' },
      { id: 1, preLabel: '侧切牙低于中切牙0.5mm，尖牙和中切牙切端平齐' },
      { id: 2, preLabel: '按照龈缘排齐' },
    ],
  },
  {
    key: 12,
    label: '覆𬌗/对刃𬌗的终末位设计',
    mode: 'radio',
    illustrate: '默认终末位设计为浅覆𬌗，范围为0至3mm。',
    option: [
      { id: 0, preLabel: '0mm覆𬌗' },
      { id: 1, preLabel: '1-2mm覆𬌗' },
      { id: 2, preLabel: '其他', ...finalBite },
    ],
  },
  {
    key: 13,
    label: '覆盖的终末位设计',
    mode: 'radio',
    illustrate: '默认终末位设计为浅覆盖，范围为0至3mm。',
    option: [
      { id: 0, preLabel: '0mm覆盖' },
      { id: 1, preLabel: '1-2mm覆盖' },
      { id: 2, preLabel: '其他', ...finalBite },
    ],
  },
  {
    key: 14,
    label: '青少年病例初次设计是否添加萌出帽',
    mode: 'radio',
    illustrate:
      '默认不设计萌出帽。<br/>青少年病例的部分牙位可能需要萌出帽，以免压迫正在萌出的牙齿；但添加后矫治器不够贴合，包裹性会下降。',
    option: [
      { id: 0, preLabel: '是' },
      { id: 1, preLabel: '否' },
    ],
  },
  {
    key: 15,
    label: '初次方案设计',
    mode: 'radio',
    illustrate:
      '初次方案按照您提交的诊断信息设计，可能用到磨牙远移、邻面去釉和咬合跳跃。<br/>选择后，初次方案将不使用对应的设计。',
    option: [
      { id: 0, preLabel: '初次设计不要片切' },
      { id: 1, preLabel: '初次不要设计咬合跳跃' },
    ],
  },
  {
    key: 16,
    label: '邻面去釉位置设计',
    mode: 'radio',
    illustrate: '默认优先在前牙设计邻面去釉，便于临床操作。',
    option: [
      { id: 0, preLabel: '优先设计在前牙' },
      { id: 1, preLabel: '优先设计在后牙' },
    ],
  },
  {
    key: 17,
    label: '推迟片切，粘结附件和拔牙',
    mode: 'radio',
    illustrate:
      '仅应用于初次方案。<br/>拔牙、片切或粘结附件可以推迟到指定的步数，最多推迟至第10步。<br/>选择“不推迟”时，可能从第1步开始。',
    option: [
      { id: 0, preLabel: '不推迟' },
      { id: 1, preLabel: '片切推迟步数至', ...untilStep },
      { id: 2, preLabel: '附件推迟步数至', ...untilStep },
      { id: 3, preLabel: '拔牙推迟步数至', ...untilStep },
    ],
  },
  {
    key: 18,
    label: '在上下中线及咬合关系都需要纠正的情况下，如仅其中一项能够实现，我希望',
    mode: 'radio',
    option: [
      { id: 0, preLabel: '调整到需要的咬合关系' },
      { id: 1, preLabel: '调整到需要的中线' },
    ],
  },
  {
    key: 19,
    label: '附件设计',
    mode: 'radio',
    illustrate:
      '默认在尖牙和前磨牙设计优化旋转附件，在上下切牙和尖牙设计优化伸长附件。<br/>固位附件仅根据病例需要添加，例如拔牙或压低的病例。<br/>附件的大小与牙齿的大小相适应。',
    option: [
      { id: 0, preLabel: '传统附件优先添加-常规尺寸及形态' },
      { id: 1, preLabel: '传统附件优先添加-适用的最大附件尺寸' },
      { id: 2, preLabel: '优化附件优先添加-常规尺寸及形态' },
      { id: 3, preLabel: '优化附件优先添加-适用的最大附件尺寸' },
    ],
  },
  {
    key: 20,
    label: '尖磨牙关系纠正（牵引）',
    mode: 'radio',
    illustrate:
      '默认设计：<br/>II类病例，下颌第一磨牙开窗，上颌尖牙设计牵引钩；<br/>III类病例，上颌第一磨牙开窗，下颌尖牙设计牵引钩。<br/>您也可以选择其他方式。',
    option: [
      { id: 0, preLabel: '默认添加牵引钩及开窗' },
      { id: 1, preLabel: '全部添加开窗' },
      { id: 2, preLabel: '全部添加牵引钩' },
    ],
  },
  {
    key: 21,
    label: '过小牙间隙预留',
    mode: 'radio',
    illustrate: '默认在过小牙的近远中均匀预留间隙，便于后期修复。',
    option: [
      { id: 0, preLabel: '片切对颌关闭间隙' },
      { id: 1, preLabel: '在侧切牙近远中均匀预留间隙' },
      { id: 2, preLabel: '在侧切牙远中预留间隙' },
    ],
  },
  {
    key: 22,
    label: '矫治器边缘切割（主要对于牙龈吸收病例）',
    mode: 'radio',
    illustrate: '默认在釉牙骨质界处切割。<br/>牙龈退缩的病例只包裹解剖牙冠，以免矫治器摘戴困难。',
    option: [
      { id: 0, preLabel: '釉牙骨质界（完全包裹解剖牙冠）' },
      { id: 1, preLabel: '牙龈线处（完全包裹临床牙冠）' },
    ],
  },
  {
    key: 23,
    label: '特殊要求',
    mode: 'textarea',
    placeholder: '其他情况描述限制在200字内',
    illustrate: '用于说明以上各项未包含的临床偏好。',
  },
]
