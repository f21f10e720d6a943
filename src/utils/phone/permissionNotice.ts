import { closeNotify, showNotify } from 'vant/es/notify'
import 'vant/es/notify/style/index'
import './permissionNotice.css'

export function open(text: string): void {
  showNotify({ message: `权限授权\n${text}`, className: 'permission-notice', duration: 0, onClick: closeNotify })
}

export { closeNotify as close }
