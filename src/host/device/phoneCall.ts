/*
 * Recognises phones by their user agent and dials through a tel link.
 */
import { facility } from './shell'

export const canCallPhone = facility('canCallPhone', () => /Android|iPhone/i.test(navigator.userAgent))

export const callPhone = facility('callPhone', (number) => {
  // Spaces and brackets drop out: "(010) 12-34" becomes "01012-34".
  window.location.href = `tel:${number.replace(/[^\d+*#,-]/g, '')}`
})
