import { closeNotify, showNotify } from 'vant/es/notify'
import 'vant/es/notify/style/index'
import './permissionNotice.css'

/** Resolves when the user has tapped it. */
export const open = (text: string): Promise<void> =>
  new Promise((resolve) => {
    showNotify({ message: `权限授权\n${text}`, className: 'permission-notice', duration: 0, onClick: () => resolve() })
  })

export { closeNotify as close }
