import { exportCanvas, measureText, openCanvas } from '@/host'

interface Segment {
  text: string
  color: string
  /** From the left margin. */
  x: number
}

const INK = '#333333'
const FONT = '28px sans-serif'
const TITLE_FONT = '32px sans-serif'

const WIDTH = 750
const MARGIN = 40
const LINE_HEIGHT = 45
/** Title and margins. */
const FRAME_HEIGHT = 156
/** Phones draw no larger picture. */
const MOST_HEIGHT = 20000

const BLOCKS = /^(P|DIV|LI|H[1-6]|TR)$/

/** What a style says last counts, a background too. */
const colorOf = (element: Element): string | undefined =>
  [...(element.getAttribute('style') ?? '').matchAll(/color:([^;]+)/gi)].at(-1)?.[1].trim() ||
  element.getAttribute('color')?.trim()

/** Lays the text out in lines, each sign in its colour; no line begins with a blank, and no two in a row are empty. */
export function pactLines(html: string, widthOf = (text: string) => measureText(text, FONT)): Segment[][] {
  const lines: Segment[][] = [[]]
  let line = ''

  function breakLine(): void {
    lines.push([])
    line = ''
  }

  function write(text: string, color: string): void {
    for (const sign of text) {
      if (line && widthOf(line + sign) > WIDTH - 2 * MARGIN) breakLine()
      if (!line && sign === ' ') continue
      const segments = lines.at(-1)!
      const last = segments.at(-1)
      if (last?.color === color) last.text += sign
      else segments.push({ text: sign, color, x: widthOf(line) })
      line += sign
    }
  }

  function read(parent: Element, color: string): void {
    for (const node of parent.childNodes) {
      if (node instanceof Text) write(node.data.replace(/\s+/g, ' '), color)
      if (!(node instanceof Element)) continue
      read(node, colorOf(node) ?? color)
      if (node.tagName === 'BR' || BLOCKS.test(node.tagName)) breakLine()
    }
  }

  read(new DOMParser().parseFromString(html, 'text/html').body, INK)
  return lines.filter((segments, index) => segments.length || lines[index - 1]?.length)
}

/** Draws the agreement as one long picture; returns its file. */
export function drawPact(canvas: HTMLCanvasElement, title: string, html: string): Promise<string> {
  const lines = pactLines(html)
  const height = Math.min(FRAME_HEIGHT + LINE_HEIGHT * lines.length, MOST_HEIGHT)
  const context = openCanvas(canvas, WIDTH, height, 1)
  context.fillStyle = '#FFFFFF'
  context.fillRect(0, 0, WIDTH, height)
  context.fillStyle = INK
  context.font = TITLE_FONT
  context.fillText(title, MARGIN, 68)
  context.font = FONT
  for (const [index, segments] of lines.slice(0, Math.floor((height - FRAME_HEIGHT) / LINE_HEIGHT)).entries()) {
    for (const { text, color, x } of segments) {
      // A colour that the canvas does not know changes nothing.
      context.fillStyle = INK
      context.fillStyle = color
      context.fillText(text, MARGIN + x, 128 + LINE_HEIGHT * (index + 1))
    }
  }
  return exportCanvas(canvas, { name: title })
}
