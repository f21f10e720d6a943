/** The small functions that every page uses, under one roof; each lives in a file of its own kind. */
export { showToast } from '@/host'
export { formatShiningAge, getAge } from './age'
export { baseInfoSaveCheck } from './baseInfoSaveCheck'
export { goKeFu } from './customerService'
export {
  addDate,
  dateToWeek,
  formatDate,
  getTimeSuffix,
  getWeekTime,
  isDuringDate,
  isFutureTimestamp,
  nowDay,
  simplifytime,
} from './dates'
export { imagePreview, openPdfPreview, outPdfPreview, pdfView, previewPdfOptimize } from './documents'
export { isLicenseExpired } from './licence'
export { getSelectDomInfo } from './measure'
export { getPayType } from './payText'
export { dialogStyle, getSystemAuth, gotoAppPermissionSetting, handleImageChooseType } from './permissions'
export { clearStorage, saveClientid, unBindCLient } from './pushBinding'
export { setRecentUsedList } from './recentUsed'
export { snapringTypeAbbr } from './snapringText'
export * from './values'
export { Waterfallflow } from './waterfall'
