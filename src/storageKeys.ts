import type { StorageKey } from '@/host'

/**
 * Storage keys that all browser tabs share and that outlive them: the sign-in, and what the user has set or searched.
 * Every other key is a hand-over between pages and belongs to one tab.
 */
export const sharedKeys: StorageKey[] = [
  'token',
  'companyId',
  'clinicId',
  'currentUserId',
  'push_clientid',
  'pexToken',
  'isPexStart',
  'globalToken',
  'clinicList',
  'remindTypes',
  'orderTypeText',
  'recentUsedList',
  'individualization',
  'denturesProductShowType',
  'defaultColorType',
  'homeData',
  'liveEntry',
  'pushShow',
  'isWalletShow',
  'clinicDataShow',
  'searchRecord',
  'moduleHeights',
  'homePopupRecord',
  'isDisplayedLicenseUpdate',
  'tries',
  'newPatient',
]

/** They only save the user a step or a wait: where the phone is full, everything goes on without them. */
export const spareKeys: StorageKey[] = [
  'Refreshnot',
  'tabbar',
  'backType',
  'recentUsedList',
  'newPatient',
  'clinicList',
  'orderTypeText',
  'homeData',
  'liveEntry',
  'moduleHeights',
]
