import { config } from './config'
import { isEmpty } from './values'

/**
 * Address of one of the app's own pictures.
 * The mark below lets a build leave out tables that a page does not use.
 */
/* @__NO_SIDE_EFFECTS__ */
export function picture(file: string): string {
  return `${config.appletImg}/static/${file}`
}

/** Asks the file store for a picture in the small form that lists show. */
export function obsStyleUtils(address: string | null | undefined): string {
  if (isEmpty(address)) return ''
  if (address.includes('x-image-process')) return address
  return `${address}${address.includes('?') ? '&' : '?'}x-image-process=style/tayu100`
}
