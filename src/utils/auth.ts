/** The small functions that every page uses, under one roof; each lives in a file of its own kind. */
export { showToast } from '@/host'
export { goKeFu } from './account/customerService'
export { baseInfoSaveCheck } from './order/baseInfoSaveCheck'
export { formatShiningAge, getAge } from './time/age'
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
} from './time/dates'
export { isLicenseExpired } from './account/licence'
export { clearStorage, saveClientid, unBindCLient } from './account/pushBinding'
export { snapringTypeAbbr } from './denture/snapringText'
export { getPayType } from './order/payText'
export { setRecentUsedList } from './order/recentUsed'
export { imagePreview, openPdfPreview, outPdfPreview, pdfView, previewPdfOptimize } from './phone/documents'
export { getSelectDomInfo } from './phone/measure'
export { dialogStyle, getSystemAuth, gotoAppPermissionSetting, handleImageChooseType } from './phone/permissions'
export { Waterfallflow } from './phone/waterfall'
export * from './values'
