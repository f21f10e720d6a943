/** What most lists are asked with; each adds its own filters. */
export interface PageQuery {
  pageNum?: number
  pageSize?: number
  /** "asc" or "desc". */
  isAsc?: string
  orderByColumn?: string
  whetherPage?: boolean
}

/** Asks for all rows at once. Some lists are cut into pages even then, so that the size says it too. */
export const WHOLE_LIST: PageQuery = { pageNum: 1, pageSize: 1000, whetherPage: false }

export interface Page<Row> {
  list: Row[]
  total?: number
  pages?: number
  pageNum?: number
}
