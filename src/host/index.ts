/** The phone under the app. Pages ask for everything here and never touch the browser themselves. */
export { appOrigin, buildAddress, parseAddress, type Query, type QueryInput } from './address'
export { emitEvent, offEvent, onEvent } from './events'
export {
  hideLoading,
  hideToast,
  hidesLoading,
  isAsked,
  previewPictures,
  showActionSheet,
  showLoading,
  showModal,
  showToast,
  type ModalOptions,
} from './feedback'
export { hasFirstStyle } from './codeFiles'
export { leaveField } from './keyboard'
export { takeFocus } from './layerFocus'
export {
  NavigationFailed,
  isTabPage,
  leaveForTab,
  navigateBack,
  navigateTo,
  openBetween,
  openPage,
  pagesBetween,
  preparePage,
  reLaunch,
  redirectTo,
  switchTab,
} from './navigation'
export {
  LOST_LINE,
  NetworkFailure,
  PartLost,
  isLostLine,
  isServerThere,
  onLineBack,
  sendRequest,
  type NetworkAnswer,
  type RequestOptions,
} from './network'
export {
  dropTyped,
  getCurrentPages,
  type OpenPage,
  isSending,
  onBackPress,
  onHide,
  onLoad,
  onPageScroll,
  onPullDownRefresh,
  onReachBottom,
  onReady,
  onShow,
  onUnload,
  stopPullDownRefresh,
  useOwnPage,
  type PageOptions,
} from './pages'
export { tellLostPart } from './pageCode'
export { usePage, type PageNavigation } from './usePage'
export { restartPhone, startPhone, type LaunchOptions } from './start'
export {
  StorageFailed,
  getStorage,
  onStorageChange,
  removeStorage,
  setStorage,
  shareStorageKeys,
  spareStorageKeys,
  storageKeys,
  type StorageKey,
} from './storage'
export { hideTabBar, removeTabBadge, setTabBadge, showTabBar } from './tabBar'
export { stopTap } from './tap'
export { useFrameMessages } from './webFrame'
export * from './device'
export * from './files'
