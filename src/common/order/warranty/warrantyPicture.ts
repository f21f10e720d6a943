import { exportCanvas, loadPicture, measureText, openCanvas } from '@/host'
import { config } from '@/utils/config'
import { picture } from '@/utils/picture'
import { withQuery } from '@/utils/query'
import { formatDate } from '@/utils/time/dates'
import type { Warranty } from './warranty'

/** Lengths count on a card of this size; the file is as sharp as the best phones. */
const WIDTH = 327
const HEIGHT = 488
const DENSITY = 3

const LABELS = 32
const VALUES = 104
/** Up to the right margin. */
const VALUE_WIDTH = 184
const NAME_WIDTH = 262
const ROW = 22
const CODE = 80

type WidthOf = (text: string) => number

/** Where the patient reads about the product. */
export const warrantyLink = ({ securityCode }: Warranty) => withQuery(config.mesQrCodeUrl, { cId: securityCode })

/** Breaks a text that is too wide; where the last row does not hold the rest, it ends in dots. */
export function rowsOf(text: string, width: number, rows: number, widthOf: WidthOf): string[] {
  if (widthOf(text) <= width) return [text]
  const dots = rows === 1 ? '…' : ''
  const signs = [...text]
  while (signs.length > 1 && widthOf(signs.join('') + dots) > width) signs.pop()
  const row = signs.join('')
  return dots ? [row + dots] : [row, ...rowsOf(text.slice(row.length), width, rows - 1, widthOf)]
}

async function drawCode(link: string): Promise<HTMLCanvasElement> {
  const { toCanvas } = await import('qrcode')
  return toCanvas(link, { width: CODE * DENSITY, margin: 0 })
}

/** Draws a card for the patient; returns its file. */
export async function drawWarranty(canvas: HTMLCanvasElement, warranty: Warranty, clinicName = ''): Promise<string> {
  const [cover, finger, code] = await Promise.all([
    loadPicture(picture('warrantyCanvasCover.png')),
    loadPicture(picture('warrantyCanvasFinger.png')),
    drawCode(warrantyLink(warranty)),
  ])
  const context = openCanvas(canvas, WIDTH, HEIGHT, DENSITY)

  function write(text: string, x: number, y: number, style: string, color: string, width = NAME_WIDTH, rows = 1): void {
    context.font = `${style} PingFang SC, Microsoft YaHei, sans-serif`
    context.fillStyle = color
    const { font } = context
    for (const [index, row] of rowsOf(text, width, rows, (part) => measureText(part, font)).entries()) {
      context.fillText(row, x, y + index * ROW)
    }
  }

  context.drawImage(cover, 0, 0, WIDTH, (WIDTH * cover.naturalHeight) / cover.naturalWidth)
  context.drawImage(code, 38, 372, CODE, CODE)
  context.drawImage(finger, 140, 384, 28, 28)

  context.textBaseline = 'top'
  write(warranty.patientName ?? '', LABELS, 178, 'bold 18px', '#141414')
  const facts = [
    { y: 214, label: '病例编号：', text: warranty.orderId },
    { y: 240, label: '医生名称：', text: warranty.doctorName },
    { y: 266, label: '质保期限：', text: formatDate(warranty.warrantyEndTime, 'yyyy.MM.dd') },
    { y: 292, label: '医疗机构：', text: clinicName, rows: 2 },
  ]
  for (const { y, label, text = '', rows } of facts) {
    write(label, LABELS, y, '500 14px', '#8A9099')
    write(text, VALUES, y, '500 14px', '#44484D', VALUE_WIDTH, rows)
  }
  write('查看义齿产品详情~', 140, 420, '500 16px', '#141414')
  context.textBaseline = 'middle'
  write('扫码识别', 172, 398, '400 13px', '#44484D')

  context.strokeStyle = 'rgba(144,209,46,0.4)'
  context.setLineDash([10, 5])
  context.beginPath()
  context.moveTo(30, 348)
  context.lineTo(297, 348)
  context.stroke()

  const frame = context.createLinearGradient(32, 366, 124, 458)
  frame.addColorStop(0, '#9BE36D')
  frame.addColorStop(1, '#F3EE69')
  context.strokeStyle = frame
  context.setLineDash([])
  context.lineWidth = 2
  context.beginPath()
  context.roundRect(32, 366, 92, 92, 8)
  context.stroke()

  return exportCanvas(canvas, { name: '质保卡' })
}
