import { computed, reactive, shallowReactive, shallowRef } from 'vue'

/** What lies above all pages. Each layer lives by itself: closing one never touches another. */

interface Toast {
  text: string
  at: number
}

export const toast = shallowRef<Toast>()
let toastTimer: ReturnType<typeof setTimeout> | undefined

export function showToast(text: string, options: { duration?: number } = {}): void {
  clearTimeout(toastTimer)
  toast.value = { text, at: Date.now() }
  toastTimer = setTimeout(hideToast, options.duration ?? 3000)
}

export function hideToast(): void {
  clearTimeout(toastTimer)
  toast.value = undefined
}

const READING_TIME = 1000

/**
 * The user taps or gets another page: the last message is settled.
 * One that has only just come belongs to what follows it, as "saved" does when the page closes, and travels along.
 */
export function passToast(): void {
  if (toast.value && Date.now() - toast.value.at > READING_TIME) hideToast()
}

interface LoadingMask {
  text: string
  /** Whether the mask keeps taps from the page. */
  block: boolean
}

export const loadingMask = shallowRef<LoadingMask>()

export function showLoading(text = '', options: { block?: boolean } = {}): void {
  loadingMask.value = { text, block: options.block ?? true }
}

export function hideLoading(): void {
  loadingMask.value = undefined
}

/** Returns what hides the mask that is shown by now. One that comes up later stays. */
export function hidesLoading(): () => void {
  const shown = loadingMask.value
  return () => {
    if (loadingMask.value === shown) hideLoading()
  }
}

/** The code of a page is being fetched. */
export const pageOnItsWay = shallowRef(false)

export interface ModalOptions {
  title?: string
  content?: string
  /** null: no cancel button. */
  cancelText?: string | null
  confirmText?: string
  /** After it nothing is left to ask: the question goes, as if it were cancelled. */
  until?: Promise<unknown>
}

export interface OpenModal extends ModalOptions {
  id: number
  answer: (confirmed: boolean) => void
}

export const modals = shallowReactive<OpenModal[]>([])
/** A question waits for the user. */
export const isAsked = computed(() => modals.length > 0)
let lastModal = 0

/** Returns true for the confirm button and false for the cancel button; nothing else closes it. */
export function showModal(options: ModalOptions): Promise<boolean> {
  return new Promise((resolve) => {
    const modal: OpenModal = {
      ...options,
      id: ++lastModal,
      answer(confirmed) {
        modals.splice(modals.indexOf(modal), 1)
        resolve(confirmed)
      },
    }
    modals.push(modal)
    const withdraw = () => modals.includes(modal) && modal.answer(false)
    void options.until?.then(withdraw, withdraw)
  })
}

export interface OpenSheet {
  entries: string[]
  answer: (index: number | undefined) => void
}

export const actionSheet = shallowRef<OpenSheet>()

/** Returns the index of the chosen entry, or undefined when the sheet was dismissed. */
export function showActionSheet(entries: string[]): Promise<number | undefined> {
  actionSheet.value?.answer(undefined)
  return new Promise((resolve) => {
    actionSheet.value = {
      entries,
      answer(index) {
        actionSheet.value = undefined
        resolve(index)
      },
    }
  })
}

export const picturePreview = reactive({ open: false, pictures: [] as string[], index: 0 })

export function previewPictures(pictures: string[], index = 0): void {
  Object.assign(picturePreview, { open: true, pictures, index })
}

/** The sheet and the preview belong to the page below them. Returns whether one was open. */
export function closePageLayers(): boolean {
  const open = Boolean(actionSheet.value) || picturePreview.open
  actionSheet.value?.answer(undefined)
  picturePreview.open = false
  return open
}
