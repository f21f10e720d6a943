import { dropTyped, showModal } from '@/host'

/** Before the dentist leaves what is not saved yet. Either way it does not wait for him. */
export function askToSave(): Promise<boolean> {
  dropTyped()
  return showModal({
    title: '提示',
    content: '未保存的更改将会丢失，是否确认保存？',
    cancelText: '不保存',
    confirmText: '保存',
  })
}
