import { type Page, type PageQuery, WHOLE_LIST } from '@/api/lists'
import { usePagedList } from '@/utils/pagedList'

/**
 * Coupons, all at once: no total tells that one has gone, and by page another one would be left out then. A clinic may
 * hold several that read alike.
 */
export const useCouponList = <Row>(load: (query: PageQuery) => Promise<{ data: Page<Row> }>) =>
  usePagedList(async () => ({ list: (await load(WHOLE_LIST)).data.list, pages: 1 }), { idOf: (row) => row })
