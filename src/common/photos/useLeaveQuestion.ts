import { type InjectionKey, inject } from 'vue'
import { hideLoading, onBackPress, showModal, usePage } from '@/host'

interface Leaving {
  /** What becomes of the photos. */
  content?: () => string
  leave?: () => Promise<void>
}

/** What is special about leaving a page that waits for photos. */
export const leavingKey: InjectionKey<Leaving> = Symbol('leaving')

/** Whoever leaves while something waits for photos is told what becomes of them. */
export function useLeaveQuestion(arrival: () => Promise<void> | undefined, goOn: () => void): void {
  const page = usePage()
  const { content = () => '照片仍在上传，现在离开将不会提交', leave = () => page.goBack(page.navigateBack) } = inject(
    leavingKey,
    {},
  )

  async function ask(until: Promise<void>): Promise<void> {
    hideLoading()
    const question = { title: '提示', content: content(), cancelText: '继续上传', confirmText: '离开', until }
    if (await showModal(question)) await leave()
    else if (arrival()) goOn()
  }

  onBackPress(() => {
    const until = arrival()
    if (until) void ask(until)
    return Boolean(until)
  })
}
