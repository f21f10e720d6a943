import { until } from '@vueuse/core'
import { nextTick } from 'vue'
import {
  type MicrophoneState,
  type PictureSource,
  getCurrentPages,
  getSystemInfo,
  hasPermissions,
  microphoneState,
  openSystemSettings,
  partnerStart,
  requestPermissions,
  showActionSheet,
  showModal,
} from '@/host'

const PICTURE_SOURCES: { text: string; source: PictureSource; permission: string; why: string }[] = [
  {
    text: '拍照',
    source: 'camera',
    permission: 'android.permission.CAMERA',
    why: '相机权限：为您提供扫码登录，拍摄照片或视频，用于营销海报制作、门诊认证、用户头像、影像资料、其他照片、AI工具测量',
  },
  {
    text: '相册',
    source: 'album',
    permission: 'android.permission.READ_EXTERNAL_STORAGE',
    why: '相册权限：便于您上传您的照片/图片/视频，用于扫码登录PC、营销海报制作、门诊认证、用户头像、影像资料、其他照片、AI工具测量',
  },
]

function gotoAppPermissionSetting(): void {
  openSystemSettings()
}

/** Tells where the microphone can still be allowed; no page can open a browser's settings. */
export async function explainMicrophone(): Promise<void> {
  const inBrowser = getSystemInfo().osName === 'web'
  const way = inBrowser
    ? { content: '请在浏览器的网站设置中允许使用麦克风', cancelText: null, confirmText: '我知道了' }
    : { content: '当前无麦克风访问权限，建议前往系统设置允许应用访问麦克风', confirmText: '前往系统设置' }
  const confirmed = await showModal({ title: '无法访问麦克风', ...way })
  if (confirmed && !inBrowser) gotoAppPermissionSetting()
}

async function microphoneAccess(): Promise<MicrophoneState> {
  const state = await microphoneState()
  if (state === 0) void explainMicrophone()
  return state
}

async function askAndroid(names: string[], why: string, settingsHint: string): Promise<boolean> {
  // At the top of the screen stands what the permission is for, while the system asks for it.
  const notice = await import('./permissionNotice')
  const tapped = notice.open(why)
  await nextTick()
  // A tap gets there, or to another page, only where the system asks nothing.
  const left = until(() => getCurrentPages().at(-1)?.fullPath).changed()
  const asked = requestPermissions(names).catch((error: unknown) => console.info(`No permission: ${error}`))
  const answer = await Promise.race([asked, tapped, left]).finally(notice.close)
  if (typeof answer !== 'object') return false
  if (!answer.blocked.length) return answer.granted.length === names.length
  if (await showModal({ title: '提示', content: settingsHint, confirmText: '立即设置' })) gotoAppPermissionSetting()
  return false
}

/**
 * Whether the app may use what the permissions stand for; asks the user where needed.
 * Away from Android the system asks by itself, and the kind "mic" answers the microphone's state.
 */
export async function getSystemAuth(
  _iosNames: string[],
  androidNames: string[],
  why: string,
  settingsHint = '请前往设置中打开相机/相册权限',
  kind: 'photo' | 'mic' = 'photo',
): Promise<boolean | MicrophoneState> {
  if (getSystemInfo().osName !== 'android') return kind === 'mic' ? microphoneAccess() : true
  return (await hasPermissions(androidNames)) || askAndroid(androidNames, why, settingsHint)
}

/** Where a picture shall come from; empty when the user turns away or refuses. The partner's app asks by itself. */
export async function handleImageChooseType(why?: string): Promise<PictureSource | '' | undefined> {
  if (partnerStart.value) return undefined
  const choice = await showActionSheet(PICTURE_SOURCES.map(({ text }) => text))
  if (choice === undefined) return ''
  const { source, permission, why: builtIn } = PICTURE_SOURCES[choice]
  return (await getSystemAuth([], [permission], why || builtIn)) ? source : ''
}
