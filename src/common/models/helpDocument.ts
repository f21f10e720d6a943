import { removeStorage, setStorage, usePage } from '@/host'
import { config } from '@/utils/config'
import { openPdfPreview } from '@/utils/phone/documents'
import { useSubmit } from '@/utils/submit'

declare module '@/host/storage' {
  interface StorageKeys {
    /** The page looked at now belongs to the one below it. */
    isStage: string
  }
}

/** The step is saved meanwhile. */
const SAVING = 1000

/**
 * Opens a help document above a wizard once the wizard has been asked to save its step. `isStage` tells the step
 * that nobody has called it complete; it holds for that one save.
 */
export function useHelpDocument(saveStep: () => void) {
  const page = usePage()
  const { submit: openHelp } = useSubmit(async (file: string) => {
    setStorage('isStage', 'viewInfo')
    saveStep()
    await new Promise((resolve) => setTimeout(resolve, SAVING))
    removeStorage('isStage')
    await openPdfPreview(page, config.appletImg + file, '')
  })
  return openHelp
}
