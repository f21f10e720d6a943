import { config } from '../config'

/**
 * Address of one of the app's own pictures.
 * The mark below lets a build leave out tables that a page does not use.
 */
/* @__NO_SIDE_EFFECTS__ */
export function picture(file: string): string {
  return `${config.appletImg}/static/${file}`
}
