import { type PageNavigation, partnerStart } from '@/host'
import { config } from './config'
import { pexWebviewPay } from './pexWebviewPay'
import { openWebPage } from './webPage'

const addresses = { snapDesign: config.snapDesignUrl, modelUpload: config.modelUploadUrl }

/**
 * Opens a tool of the laboratory that works on data parked under a code and answers with a code:
 * in this app, or in the partner's app when that carries this one.
 */
export async function openWebTool(
  page: PageNavigation,
  tool: keyof typeof addresses,
  params: Record<string, unknown>,
): Promise<void> {
  if (partnerStart.value) pexWebviewPay(addresses[tool], tool, { ...params, platform: 'PEX', time: Date.now() })
  else await openWebPage(page, addresses[tool], { pathPage: tool, params: { ...params, platform: 'APP-PLUS' } })
}
