/** Ids come as numbers or as texts, by the request that tells them. */
export type Id = string | number

/** Absent, the empty text, or the texts "null" and "undefined"; 0, false and empty lists are not empty. */
export function isEmpty(value: unknown): value is null | undefined | '' {
  return value === undefined || value === null || value === '' || value === 'null' || value === 'undefined'
}

export function isNoEmpty(value: unknown): boolean {
  return !isEmpty(value)
}

/** "[object Object]", "[object Array]", "[object String]" … */
function getValueType(value: unknown): string {
  return Object.prototype.toString.call(value)
}

/** Only a record without keys. */
export function objIsEmpty(value: unknown): boolean {
  return getValueType(value) === '[object Object]' && Object.keys(value as object).length === 0
}

export function getPlatform(): string {
  return 'APP-PLUS'
}

export function isPhoneNumber(text: string): boolean {
  return /^1[3-9]\d{9}$/.test(text)
}

export function deepClone<T>(value: T): T {
  if (Array.isArray(value)) return value.map(deepClone) as T
  if (value === null || typeof value !== 'object' || value instanceof RegExp) return value
  return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, deepClone(item)])) as T
}

export function groupBy<T extends object>(list: T[], key: keyof T): Record<string, T[]> {
  const groups: Record<string, T[]> = {}
  for (const item of list) (groups[String(item[key])] ??= []).push(item)
  return groups
}

const DIGITS = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz'

export function uuid(length = 32, radix = DIGITS.length): string {
  const random = crypto.getRandomValues(new Uint32Array(length))
  return Array.from(random, (number) => DIGITS[number % radix]).join('')
}

export function splitText(text = '', separator = '；'): string[] {
  return text
    .split(separator)
    .map((part) => part.trim())
    .filter(Boolean)
}
