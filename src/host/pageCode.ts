import type { Component } from 'vue'
import { pageOnItsWay, showModal, showToast } from './feedback'
import { LOST_LINE } from './network'

type Load = () => Promise<Component>

/** Gets the code of a page, unless the wait for it is given up. The user has been told when it does not come. */
export async function loadPageCode(load: Load, signal?: AbortSignal): Promise<Component> {
  signal?.throwIfAborted()
  const givenUp = new Promise<never>((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason)))
  pageOnItsWay.value = true
  try {
    return await Promise.race([fetchCode(load, signal), givenUp])
  } finally {
    pageOnItsWay.value = false
  }
}

async function fetchCode(load: Load, signal?: AbortSignal): Promise<Component> {
  try {
    return await load()
  } catch (cause) {
    await tellLostPart('页面加载失败，请检查网络后重试', signal)
    throw cause
  }
}

/** Says why a part of the app has not come, unless nobody waits for it any more. */
export async function tellLostPart(text = LOST_LINE, signal?: AbortSignal): Promise<void> {
  const wasUpdated = await isUpdated()
  if (signal?.aborted) return
  if (wasUpdated) void offerNewStart()
  else showToast(text)
}

const APP_SCRIPT = /assets\/index-[\w-]+\.js/

/** An update of the app takes the former pages off the server; the first page then begins with another script. */
async function isUpdated(): Promise<boolean> {
  try {
    const answer = await fetch(location.pathname, { cache: 'no-store', signal: AbortSignal.timeout(10_000) })
    const [script] = APP_SCRIPT.exec(await answer.text()) ?? []
    return script !== undefined && !document.querySelector(`script[src$="${script}"]`)
  } catch {
    return false
  }
}

/** The visible page comes back with what was typed on it. */
async function offerNewStart(): Promise<void> {
  if (await showModal({ content: '应用已更新，请重新打开', cancelText: '稍后', confirmText: '重新打开' }))
    location.reload()
}
