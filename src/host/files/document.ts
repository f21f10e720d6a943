import { showModal } from '../feedback'
import { displayAddress, fileInfo, isLocalFile, localBlob } from './localFile'
import { saveToDisk } from './saveToDisk'

/** What a browser shows by itself, and what cannot run as a page of the app's own origin. */
const shown = /^(application\/pdf|text\/plain|image\/(jpeg|png|gif|webp))$/

/** Returns whether the browser has allowed it. The new page learns nothing of the app. */
function openTab(address: string): boolean {
  const tab = window.open(address, '_blank')
  if (tab) tab.opener = null
  return Boolean(tab)
}

/** Opens a local file or an address in a browser tab; files that a browser does not show are saved. */
export async function openDocument(file: string): Promise<void> {
  if (isLocalFile(file) && !shown.test(fileInfo(file).type)) {
    return saveToDisk(localBlob(file), fileInfo(file).name)
  }
  const address = new URL(displayAddress(file), window.location.href)
  if (!['http:', 'https:', 'blob:'].includes(address.protocol)) return
  if (openTab(address.href)) return
  // After a download a browser refuses a new tab until the next tap.
  if (await showModal({ content: '文件已准备好', confirmText: '打开' })) openTab(address.href)
}
