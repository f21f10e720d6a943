import type { Component } from 'vue'
import { pageOnItsWay, showModal, showToast } from './feedback'

type Load = () => Promise<Component>

/** Gets the code of a page, unless the wait for it is given up. The user has been told when it does not come. */
export async function loadPageCode(load: Load, address: string, signal?: AbortSignal): Promise<Component> {
  signal?.throwIfAborted()
  const givenUp = new Promise<never>((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason)))
  pageOnItsWay.value = true
  try {
    return await Promise.race([fetchCode(load, address), givenUp])
  } finally {
    pageOnItsWay.value = false
  }
}

async function fetchCode(load: Load, address: string): Promise<Component> {
  try {
    return await load()
  } catch (cause) {
    if (!(await isServerThere())) {
      showToast('页面加载失败，请检查网络后重试')
      throw cause
    }
  }
  // Phones lose single requests when they change networks.
  return load().catch((cause) => {
    void offerNewStart(address)
    throw cause
  })
}

async function isServerThere(): Promise<boolean> {
  try {
    return (await fetch(location.pathname, { method: 'HEAD', cache: 'no-store' })).ok
  } catch {
    return false
  }
}

/** An update of the app takes the former pages off the server. */
async function offerNewStart(address: string): Promise<void> {
  if (!(await showModal({ content: '应用已更新，请重新打开', cancelText: '稍后', confirmText: '重新打开' }))) return
  history.replaceState(history.state, '', `#${address}`)
  location.reload()
}
