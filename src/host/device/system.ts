import { facility } from './shell'

export interface SystemInfo {
  /** "android" or "ios" in a native shell, "web" in a browser. */
  osName: string
  osVersion: string
  platform: string
  /** All lengths in px; the window is the phone-wide column, not the browser's window. */
  statusBarHeight: number
  windowWidth: number
  windowHeight: number
  screenWidth: number
  screenHeight: number
  pixelRatio: number
  safeArea: { top: number; right: number; bottom: number; left: number }
}

function measureSafeArea(): SystemInfo['safeArea'] {
  const probe = document.createElement('div')
  probe.style.cssText =
    'position:fixed;visibility:hidden;padding:env(safe-area-inset-top) env(safe-area-inset-right) env(safe-area-inset-bottom) env(safe-area-inset-left)'
  document.body.append(probe)
  const style = getComputedStyle(probe)
  const [top, right, bottom, left] = [style.paddingTop, style.paddingRight, style.paddingBottom, style.paddingLeft].map(
    (length) => parseFloat(length) || 0,
  )
  probe.remove()
  return { top, right, bottom, left }
}

const shellInfo = facility('systemInfo', () => ({}))

/** Lengths are measured by whoever reads them: the half-built page has to be laid out for it. */
export function getSystemInfo(): SystemInfo {
  const column = () => document.querySelector('.phone')
  const measured = {
    osName: 'web',
    osVersion: '',
    platform: 'web',
    get statusBarHeight() {
      return measureSafeArea().top
    },
    get windowWidth() {
      return column()?.clientWidth || window.innerWidth
    },
    get windowHeight() {
      return column()?.clientHeight || window.innerHeight
    },
    screenWidth: window.screen.width,
    screenHeight: window.screen.height,
    pixelRatio: window.devicePixelRatio || 1,
    get safeArea() {
      return measureSafeArea()
    },
  }
  return Object.defineProperties(measured, Object.getOwnPropertyDescriptors(shellInfo()))
}
