import { keepFile } from './localFile'
import { canvasBlob } from './picture'

export interface Area {
  x: number
  y: number
  width: number
  height: number
}

/**
 * Gives a canvas its size in layout px and as many real pixels as the screen has; drawing goes on in layout px.
 * `density` 1 suits very large canvases, which phones limit.
 */
export function openCanvas(
  canvas: HTMLCanvasElement,
  width: number,
  height: number,
  density = window.devicePixelRatio || 1,
): CanvasRenderingContext2D {
  canvas.width = Math.round(width * density)
  canvas.height = Math.round(height * density)
  canvas.style.width = `${width}px`
  canvas.style.height = `${height}px`
  const context = canvas.getContext('2d')!
  context.scale(density, density)
  return context
}

let ruler: CanvasRenderingContext2D | undefined

/** Width in px of a text in a font such as "500 14px sans-serif". */
export function measureText(text: string, font: string): number {
  ruler ??= document.createElement('canvas').getContext('2d')!
  ruler.font = font
  return ruler.measureText(text).width
}

/** Writes the canvas, or an area of it in layout px, to a local file with the canvas's own pixels. */
export async function exportCanvas(
  canvas: HTMLCanvasElement,
  options: { area?: Area; type?: 'png' | 'jpg'; name?: string } = {},
): Promise<string> {
  const { area, type = 'png', name = 'canvas' } = options
  let picture = canvas
  if (area) {
    const density = canvas.width / (parseFloat(canvas.style.width) || canvas.width)
    picture = document.createElement('canvas')
    picture.width = Math.round(area.width * density)
    picture.height = Math.round(area.height * density)
    picture.getContext('2d')!.drawImage(canvas, -area.x * density, -area.y * density)
  }
  return keepFile(await canvasBlob(picture, type === 'png' ? 'image/png' : 'image/jpeg', 0.92), `${name}.${type}`)
}
