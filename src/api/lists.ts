/** What most lists are asked with; each adds its own filters. */
export interface PageQuery {
  pageNum?: number
  pageSize?: number
  /** "asc" or "desc". */
  isAsc?: string
  orderByColumn?: string
  whetherPage?: boolean
}

export interface Page<Row> {
  list: Row[]
  total?: number
  pages?: number
  pageNum?: number
}

/** Some lists call their rows so. */
export interface RecordPage<Row> {
  records: Row[]
  total: number
  pages: number
  pageNum: number
}
