import { exportCanvas, loadPicture, measureText, openCanvas } from '@/host'
import type { PosterInfo } from '@/api/employee'
import { rowsOf } from '@/common/order/warranty/warrantyPicture'
import { imageAddress } from '@/utils/imageList'
import { picture } from '@/utils/picture'

/** Lengths count on a poster of this width; the file is as sharp as the best phones. */
const WIDTH = 351
const DENSITY = 3
/** Templates are measured in 750ths of their width. */
const UNIT = WIDTH / 750
const LOGO = 136 * UNIT
const FONT = '12px PingFang SC, Microsoft YaHei, sans-serif'

type WidthOf = (text: string) => number

/** The first line leaves room for the logo at its right. */
export function addressLines(address: string, widthOf: WidthOf): string[] {
  const wrap = (text: string, width: number) => rowsOf(text, width, Infinity, widthOf)
  const [first] = wrap(address, WIDTH - 48 - 178 * UNIT)
  const rest = address.slice(first.length)
  return rest ? [first, ...wrap(rest, WIDTH - 74)] : [first]
}

/** Only what was uploaded as a logo is one. */
export const logoOf = ({ avatar }: PosterInfo): string => (avatar?.includes('avatar') ? avatar : '')

/** A poster without its logo is better than none. */
async function loadLogo(info: PosterInfo): Promise<HTMLImageElement | undefined> {
  const logo = logoOf(info)
  return logo ? loadPicture(imageAddress(logo)).catch(() => undefined) : undefined
}

/** Draws the template with the clinic's details on its lower end; returns the poster's file. */
export async function drawPoster(
  canvas: HTMLCanvasElement,
  template: HTMLImageElement,
  info: PosterInfo,
): Promise<string> {
  const [logo, ...marks] = await Promise.all([
    loadLogo(info),
    ...['markClinic', 'markPhone', 'markAddress'].map((mark) => loadPicture(picture(`posters/${mark}.png`))),
  ])
  const height = (WIDTH * template.naturalHeight) / template.naturalWidth
  const context = openCanvas(canvas, WIDTH, height, DENSITY)
  context.drawImage(template, 0, 0, WIDTH, height)

  const address = addressLines(info.companyAddr ?? '', (text) => measureText(text, FONT))
  const panel = 0.19 * height - (address.length === 1 ? 17 : 0)
  const top = height - panel

  function fillRoundRect(x: number, y: number, width: number, tall: number, color: string): void {
    context.fillStyle = color
    context.beginPath()
    context.roundRect(x, y, width, tall, 4)
    context.fill()
  }
  fillRoundRect(12, top - 12, WIDTH - 24, panel, 'rgba(255,255,255,0.7)')
  fillRoundRect(16, top - 8, WIDTH - 32, panel - 8, '#fff')

  for (const [index, y] of [2, 26, 48].entries()) context.drawImage(marks[index]!, 26, top + y, 14, 14)

  context.font = FONT
  context.fillStyle = '#545A5F'
  context.fillText(info.companyShortName ?? '', 46, top + 14)
  context.fillText(info.telephone ?? '', 46, top + 38)
  for (const [index, line] of address.entries()) context.fillText(line, 46, top + 60 + 18 * index)

  if (logo) {
    // A picture that is no square keeps its proportions inside one.
    const scale = LOGO / Math.max(logo.naturalWidth, logo.naturalHeight)
    const [width, tall] = [logo.naturalWidth * scale, logo.naturalHeight * scale]
    context.drawImage(logo, WIDTH - 20 - (LOGO + width) / 2, top - 2 + (LOGO - tall) / 2, width, tall)
  }
  return exportCanvas(canvas, { name: '海报' })
}
