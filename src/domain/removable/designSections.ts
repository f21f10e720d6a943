import type { DesignGroup } from '@/domain/records/image'
import { isEmpty } from '@/utils/values'
import { claspsByTooth } from './clasps'
import { accessoryText, supportText, toothText } from './groupTexts'
import { CONNECTOR_MAP } from './restoration'
import { snapringTypeAbbr } from './snapringText'

/** What is told of a tooth: its number, and what follows it. */
type ToothText = [tooth: string | number, text: string]

interface DesignLine {
  label?: string
  text?: string
  teeth?: ToothText[]
}

interface DesignSection {
  title: string
  lines: DesignLine[]
}

const line = (label: string, text: string): DesignLine[] => (text ? [{ label, text }] : [])

function shadeLine({ missingColor, missingWithRepair = [] }: DesignGroup): DesignLine[] {
  if (!missingColor || !Object.keys(missingColor).length) return []
  const last = missingWithRepair.length - 1
  const teeth = missingWithRepair.map((tooth, index): ToothText => [
    tooth,
    `-${missingColor[tooth] ?? ''}${index < last ? '、' : ''}`,
  ])
  return [{ label: '牙色：', teeth }]
}

/** How a restoration of a partial denture is designed, beside the teeth that it replaces. */
export function designSections(group: DesignGroup): DesignSection[] {
  const { abutmentLoose, connector, material } = group
  const sections: DesignSection[] = [
    {
      title: '基牙状态',
      lines: Object.entries(abutmentLoose ?? {}).map(([tooth, text]) => ({ teeth: [[tooth, `：${text}`]] })),
    },
    {
      title: '卡环设计',
      lines: claspsByTooth(group).map(([tooth, { type, snapring = '' }]) => ({
        teeth: [[tooth, `：(${snapringTypeAbbr(type) ?? ''})${snapring}`]],
      })),
    },
    {
      title: '支架连接体',
      lines: [
        ...line('连接体类型：', isEmpty(connector) ? '' : CONNECTOR_MAP[connector]),
        ...line('支架材料：', supportText(material)),
      ],
    },
    { title: '修复牙产品信息', lines: [...line('人工牙：', toothText(group)), ...shadeLine(group)] },
    {
      title: '配件/附件',
      lines: [
        ...line('其他配件：', accessoryText(material?.otherAccessory)),
        ...line('精密附件：', accessoryText(material?.precisionAccessory)),
      ],
    },
  ]
  return sections.filter(({ lines }) => lines.length)
}
