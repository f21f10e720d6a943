import { showModal } from '../feedback'
import { facility } from './shell'

async function write(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return writeBySelection(text)
  }
}

/** Pages served without https have no clipboard interface. */
function writeBySelection(text: string): boolean {
  const field = document.createElement('textarea')
  field.value = text
  field.readOnly = true
  field.style.cssText = 'position:fixed;opacity:0'
  document.body.append(field)
  field.select()
  const done = document.execCommand('copy')
  field.remove()
  return done
}

/** Returns whether the text reached the clipboard. */
export const copyText = facility('copyText', async (text) => {
  if (await write(text)) return true
  // Browsers copy only shortly after a tap; a slow request before it makes them refuse.
  return (await showModal({ content: '内容已准备好', confirmText: '复制' })) && write(text)
})
