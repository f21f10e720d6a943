/** Hue in degrees, the others in percent. */
interface Hsl {
  hue: number
  saturation: number
  lightness: number
}

/** Of a colour such as "#ff0000". */
export function toHsl(hex: string): Hsl {
  const [red, green, blue] = [1, 3, 5].map((at) => parseInt(hex.slice(at, at + 2), 16) / 255)
  const most = Math.max(red, green, blue)
  const least = Math.min(red, green, blue)
  const range = most - least
  const lightness = (most + least) / 2
  let sixth = 0
  if (range && most === red) sixth = ((green - blue) / range + 6) % 6
  else if (range && most === green) sixth = (blue - red) / range + 2
  else if (range) sixth = (red - green) / range + 4
  return {
    hue: sixth * 60,
    saturation: range && (range / (1 - Math.abs(2 * lightness - 1))) * 100,
    lightness: lightness * 100,
  }
}

/** Red, green and blue, 0 to 255. */
export function toRgb({ hue, saturation, lightness }: Hsl): number[] {
  const light = lightness / 100
  const range = (saturation / 100) * Math.min(light, 1 - light)
  return [0, 8, 4].map((offset) => {
    const part = (offset + hue / 30) % 12
    return Math.round((light - range * Math.max(-1, Math.min(part - 3, 9 - part, 1))) * 255)
  })
}

export const toHex = (rgb: number[]) => `#${rgb.map((part) => part.toString(16).padStart(2, '0')).join('')}`
