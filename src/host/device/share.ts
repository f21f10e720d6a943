import { showToast } from '../feedback'
import { displayAddress } from '../files/localFile'
import { facility, question } from './shell'

export interface ShareService {
  id: string
}

export interface ShareContent {
  /** A chat or the moments. */
  scene: 'WXSceneSession' | 'WXSceneTimeline'
  /** 0 web page, 2 picture. */
  type: 0 | 2
  title?: string
  summary?: string
  href?: string
  /** Local path or address. */
  picture?: string
}

export interface MiniProgram {
  id: string
  path: string
  /** 0 production, 1 development. */
  type: number
}

/** The share services of the phone ("weixin"); none in a browser. */
export const getShareServices = facility('getShareServices', async () => [])

const shareByShell = facility('share', async () => false)

/** Returns whether the content was shared. */
export function share(content: ShareContent): Promise<boolean> {
  return shareByShell(content.picture ? { ...content, picture: displayAddress(content.picture) } : content)
}

const openByShell = facility('openMiniProgram', async () => false)

/** Says so where it does not open. */
export async function openMiniProgram(program: MiniProgram): Promise<void> {
  try {
    if (await openByShell(program)) return
  } catch {
    // It has not opened either.
  }
  showToast('小程序打开失败，请稍后重试')
}

export const isAppInstalled = question('isAppInstalled', async () => false)
