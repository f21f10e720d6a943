import { config } from './config'

/** Absent, the empty text, or the texts "null" and "undefined"; 0, false and empty lists are not empty. */
export function isEmpty(value: unknown): value is null | undefined | '' {
  return value === undefined || value === null || value === '' || value === 'null' || value === 'undefined'
}

export function isNoEmpty(value: unknown): boolean {
  return !isEmpty(value)
}

/** "[object Object]", "[object Array]", "[object String]" … */
export function getValueType(value: unknown): string {
  return Object.prototype.toString.call(value)
}

/** Only a record without keys. */
export function objIsEmpty(value: unknown): boolean {
  return getValueType(value) === '[object Object]' && Object.keys(value as object).length === 0
}

export function getPlatform(): string {
  return 'APP-PLUS'
}

export function getMpType(kind: string): boolean {
  return kind === getPlatform()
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

export function objectToQueryString(record: Record<string, unknown>): string {
  return Object.entries(record)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${key}=${value}`)
    .join('&')
}

export function buildUrl(path: string, record: Record<string, unknown> = {}): string {
  const query = objectToQueryString(record)
  return query ? `${path}?${query}` : path
}

export function splitText(text = '', separator = '；'): string[] {
  return text
    .split(separator)
    .map((part) => part.trim())
    .filter(Boolean)
}

export function imageSplit(text: string | undefined | null, separator: string): string[] {
  return (text ?? '')
    .split(separator)
    .filter(isNoEmpty)
    .map((path) => config.imgUrl + path)
}

export function splitImages(text: string | undefined, separator: string): string[]
export function splitImages(text: string | undefined, separator: string, index: number): string | undefined | string[]
export function splitImages(text = '', separator: string, index?: number) {
  const images = imageSplit(text, separator)
  return isEmpty(index) || !images.length ? images : images[index as number]
}

/** A price in its two parts, rounded to cents first. */
export function sliceNumber(value: unknown): { integer: number; decimal: string } {
  const cents = Math.round((isEmpty(value) ? 0 : Number(value)) * 100 * (1 + Number.EPSILON))
  return { integer: Math.trunc(cents / 100), decimal: String(Math.abs(cents % 100)).padStart(2, '0') }
}

const BRAND_LABEL = '扫描杆品牌：'

/** A production remark holds two parts, parted by "●". */
export function formatProduceRemark(remark = '', index: 0 | 1): string {
  return (remark.split('●')[index] ?? '').replace(BRAND_LABEL, '')
}

/** Numbers the sections of the aligner diagnosis, whose optional sections depend on two flags. */
export function invisibleSerialNumber(flagA: unknown, flagB: unknown, start = 1): number {
  return start + (flagA ? 1 : 0) + (flagB ? 1 : 0)
}

/** The row of the tooth chart that holds a slot of a displayed jaw. */
export function getLastIndex(slot: number, jaw: string): number {
  return (jaw === 'top' ? 2 : 4) + (slot < 8 ? 0 : 1)
}
