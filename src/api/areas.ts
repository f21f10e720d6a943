import { config } from '@/utils/config'
import { isEmpty } from '@/utils/values'
import type { Page } from './lists'
import { type Answer, type Handled, request } from './requst'

/** Writes a path with each value in it encoded, so that an id can only ever be one segment or one query value. */
export function path(texts: TemplateStringsArray, ...values: unknown[]): string {
  return texts.reduce((done, text, index) => done + encodeURIComponent(String(values[index - 1] ?? '')) + text)
}

/** A last part of a path that is left out without a value. */
export const optional = (id: unknown): string => (isEmpty(id) ? '' : path`/${id}`)

/** The requests of one area of the back-end; `handles` as in `RequestOptions`. */
function area(root: string) {
  const send =
    (method: string) =>
    <Data = unknown, Extra = Record<string, unknown>>(
      address: string,
      data?: object,
      handles?: Handled,
    ): Promise<Answer<Data, Extra>> =>
      request({ url: root + address, method, data, handles })

  /** For a list, which may be left out when it is empty. */
  const sendForList =
    (method: string) =>
    async <Item, Extra = Record<string, unknown>>(
      ...asked: Parameters<ReturnType<typeof send>>
    ): Promise<Answer<Item[], Extra>> => {
      const answer = await send(method)<Item[] | undefined, Extra>(...asked)
      return { ...answer, data: answer.data ?? [] }
    }

  /** For a record, which may be left out as long as nothing is stored. */
  const sendForRecord =
    (method: string) =>
    async <Fields, Extra = Record<string, unknown>>(
      ...asked: Parameters<ReturnType<typeof send>>
    ): Promise<Answer<Partial<Fields>, Extra>> => {
      const answer = await send(method)<Partial<Fields> | undefined, Extra>(...asked)
      return { ...answer, data: answer.data ?? {} }
    }

  /** For one page of a list. Some areas call its rows `records`. */
  async function postPage<Row, Extra = Record<string, unknown>>(
    address: string,
    query: object,
  ): Promise<Answer<Page<Row>, Extra>> {
    const answer = await send('POST')<Partial<Page<Row> & { records: Row[] }> | undefined, Extra>(address, query)
    const { records = [], list = records, ...page } = answer.data ?? {}
    return { ...answer, data: { ...page, list } }
  }

  return {
    get: send('GET'),
    getList: sendForList('GET'),
    getRecord: sendForRecord('GET'),
    post: send('POST'),
    postList: sendForList('POST'),
    postRecord: sendForRecord('POST'),
    postPage,
    delete: send('DELETE'),
  }
}

/** Orders, stages, production, brands, home content, clinic funds. */
export const tayuline = area(`${config.api}/tayuline-api`)
/** Accounts, clinics, employees, addresses, sign-in. */
export const tenant = area(`${config.api}/tenant-api`)
export const patients = area(`${config.api}/platform-patient-api`)
export const admin = area(`${config.api}/platform-admin-api`)
/** Scanner platforms. */
export const emr = area(`${config.api}/emr-api`)
/** The partner platform; its answers carry `resultID` in place of `code`. */
export const partner = area(config.pexApi)
