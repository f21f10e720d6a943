/** The small functions that every page uses, under one roof; each lives in a file of its own kind. */
export { showToast } from '@/host'
export { goKeFu } from './account/customerService'
export { isLicenseExpired } from './account/licence'
export { clearStorage, saveClientid, unBindCLient } from './account/pushBinding'
export { snapringTypeAbbr } from './denture/snapringText'
export { sliceNumber } from './money'
export { baseInfoSaveCheck } from './order/baseInfoSaveCheck'
export { formatProduceRemark, invisibleSerialNumber } from './order/caseText'
export { getPayType } from './order/payText'
export { setRecentUsedList } from './order/recentUsed'
export { getLastIndex } from './order/toothRow'
export { imagePreview, openPdfPreview, outPdfPreview, pdfView, previewPdfOptimize } from './phone/documents'
export { getSelectDomInfo } from './phone/measure'
export { dialogStyle, getSystemAuth, gotoAppPermissionSetting, handleImageChooseType } from './phone/permissions'
export { Waterfallflow } from './phone/waterfall'
export { imageSplit, splitImages } from './pictures'
export { buildUrl, objectToQueryString } from './query'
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
export * from './values'
