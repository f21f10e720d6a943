/**
 * Every method and path that the app asks for, with the form of a read's answer as long as there
 * is nothing to tell. `[/{id}]` may be left out.
 */
export const endpoints = {
  'POST /tenant-api/v1/phone-login': 'write',
  'POST /tenant-api/v1/login4code': 'write',
  'POST /tenant-api/v1/sms-captcha4phone': 'write',
  'POST /tenant-api/v1/get-token': 'write',
  'POST /tenant-api/v1/change-clinic': 'write',
  'POST /tenant-api/v1/switch-clinic': 'list',
  'POST /tenant-api/v1/logout': 'write',
  'POST /tenant-api/v1/forget-passwd': 'write',
  'POST /tenant-api/account/info': 'record',
  'POST /tenant-api/account/phone-register': 'write',
  'POST /tenant-api/account/getPhoneNumber': 'write',
  'POST /tenant-api/account/tayuProtocolConfirm': 'write',
  'POST /tenant-api/push/bindClientId': 'write',
  'POST /tenant-api/push/unBindClientId': 'write',
  'GET /tayuline-api/order/open/order/name': 'list',
  'POST /tayuline-api/clinic/getClinicQuota': 'record',
} as const satisfies Record<string, Form>

type Form = 'list' | 'page' | 'record' | 'flag' | 'none' | 'write'

export type EndpointKey = keyof typeof endpoints

/** Asked by people who are not signed in, or not any more. */
const open = new Set<EndpointKey>([
  'POST /tenant-api/v1/phone-login',
  'POST /tenant-api/v1/login4code',
  'POST /tenant-api/v1/sms-captcha4phone',
  'POST /tenant-api/v1/get-token',
  'POST /tenant-api/v1/logout',
  'POST /tenant-api/v1/forget-passwd',
  'POST /tenant-api/account/phone-register',
  'POST /tenant-api/account/getPhoneNumber',
  'POST /tenant-api/push/unBindClientId',
])

export const isOpen = (key: EndpointKey) => open.has(key) || key.includes('/open/') || key.includes(' /pex-api/')

export function emptyAnswer(key: EndpointKey) {
  const form = endpoints[key] as Form
  if (form === 'list') return []
  if (form === 'page') return { list: [], total: 0, pages: 0, pageNum: 1, isLastPage: true }
  if (form === 'record') return {}
  return form === 'flag' ? false : null
}

const escape = (text: string) => text.replace(/[.*+?^$()|\\]/g, '\\$&')

const patterns = (Object.keys(endpoints) as EndpointKey[])
  .map((key) => ({
    key,
    names: [...key.matchAll(/\{(\w+)\}/g)].map(([, name]) => name),
    pattern: new RegExp(
      `^${key
        .split(/(\[\/\{\w+\}\]|\{\w+\})/)
        .map((part) => (part.startsWith('[') ? '(?:/([^/]+))?' : part.startsWith('{') ? '([^/]+)' : escape(part)))
        .join('')}$`,
    ),
    fixed: (key + '{').indexOf('{') + (key.includes('{') ? 0 : 1000),
  }))
  // A fixed word goes before an id in the same place.
  .sort((a, b) => b.fixed - a.fixed)

const decode = (text = '') => {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

export function findEndpoint(method: string, path: string) {
  for (const { key, names, pattern } of patterns) {
    const match = pattern.exec(`${method.toUpperCase()} ${path}`)
    if (match) return { key, params: Object.fromEntries(names.map((name, index) => [name, decode(match[index + 1])])) }
  }
}
