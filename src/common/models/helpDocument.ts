import { inject } from 'vue'
import { usePage } from '@/host'
import { frameKey } from '@/common/wizard/casePage'
import { config } from '@/utils/config'
import { openPdfPreview } from '@/utils/phone/documents'
import { useSubmit } from '@/utils/submit'

/** Opens a help document above the page. A wizard saves its step first: whoever reads may not come back. */
export function useHelpDocument() {
  const page = usePage()
  const wizard = inject(frameKey, undefined)?.page
  const { submit: openHelp } = useSubmit(async (file: string) => {
    await wizard?.keep()
    await openPdfPreview(page, config.appletImg + file, '')
  })
  return openHelp
}
