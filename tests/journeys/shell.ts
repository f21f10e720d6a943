import type { Page } from '@playwright/test'
import type { PartnerEvent, PartnerPayload, PushMessage, ReferrerData } from '@/host'

/*
 * A made-up native shell around the app.
 */

interface MadeUpShell {
  tapNotice: (path: string) => void
  tellApp: (event: PartnerEvent) => void
}

/** The phone has a push service. `tapped` is a notice that has started the app. */
export const withNotices = (page: Page, tapped?: string) =>
  page.addInitScript((first) => {
    window.phoneShell = {
      getPushClientId: async () => 'device-1',
      onPushMessage(handler: (message: PushMessage) => void) {
        const tapNotice = (path: string) => handler({ type: 'click', data: { payload: { type: 1, path } } })
        Object.assign(window, { tapNotice })
        if (first) tapNotice(first)
      },
    }
  }, tapped)

/** The user taps a notice of the laboratory. */
export const tapNotice = (page: Page, path: string) =>
  page.evaluate((to) => (window as unknown as MadeUpShell).tapNotice(to), path)

/** The partner's app carries this one, and hands this over at every load. */
export const withPartner = (page: Page, handedOver: ReferrerData) =>
  page.addInitScript((data) => {
    window.phoneShell = {
      getReferrerData: () => data,
      onPartnerEvent: (tellApp: (event: PartnerEvent) => void) => Object.assign(window, { tellApp }),
      callPartnerHost: async (_payload: PartnerPayload) => undefined,
    }
  }, handedOver)

/** The partner's app is back from a web page that it has opened for this one. */
export const comeBack = (page: Page) => page.evaluate(() => (window as unknown as MadeUpShell).tellApp({}))
