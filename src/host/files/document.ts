import { showModal } from '../feedback'
import { displayAddress, fileInfo, isLocalFile, localBlob } from './localFile'
import { saveToDisk } from './saveToDisk'

/** What a browser shows by itself, and what cannot run as a page of the app's own origin. */
const shown = /^(application\/pdf|text\/plain|image\/(jpeg|png|gif|webp))$/

/** Opens a local file or an address in a browser tab; files that a browser does not show are saved. */
export async function openDocument(file: string): Promise<void> {
  if (isLocalFile(file) && !shown.test(fileInfo(file).type)) {
    return saveToDisk(localBlob(file), fileInfo(file).name)
  }
  const address = new URL(displayAddress(file), window.location.href)
  if (!['http:', 'https:', 'blob:'].includes(address.protocol)) return
  // After a slow download a browser refuses a new tab until the next tap.
  if (
    navigator.userActivation?.isActive === false &&
    !(await showModal({ content: '文件已准备好', confirmText: '打开' }))
  ) {
    return
  }
  window.open(address.href, '_blank', 'noopener')
}
