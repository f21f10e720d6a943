import { config } from './config'
import { isEmpty, isNoEmpty } from './values'

/** Whole address of a picture that the back-end names by its path, or by an address of its own. */
export const imageAddress = (path: string): string =>
  /^https?:/i.test(path) ? path : config.imgUrl + path.replace(/^\//, '')

export function imageSplit(text: string | undefined | null, separator: string): string[] {
  return (text ?? '').split(separator).filter(isNoEmpty).map(imageAddress)
}

export function splitImages(text: string | undefined, separator: string): string[]
export function splitImages(text: string | undefined, separator: string, index: number): string | undefined | string[]
export function splitImages(text = '', separator: string, index?: number) {
  const images = imageSplit(text, separator)
  return isEmpty(index) || !images.length ? images : images[index as number]
}
