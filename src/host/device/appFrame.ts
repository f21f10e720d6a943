import { facility } from './shell'

/** These belong to an installed app; in a browser they do nothing. */
export const setAppBadge = facility('setAppBadge', () => {})
export const lockPortrait = facility('lockPortrait', () => {})
export const useLightStyle = facility('useLightStyle', () => {})
export const quitApp = facility('quitApp', () => {})
