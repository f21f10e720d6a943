import type { Page, PageQuery } from '@/api/lists'
import { type ListPage, usePagedList } from '@/utils/pagedList'

const PAGE_SIZE = 10

/** Coupons by page. Their lists tell only whether a page is the last one. */
export const useCouponList = <Row>(load: (query: PageQuery) => Promise<{ data: Page<Row> }>) =>
  usePagedList(
    async (pageNum): Promise<ListPage<Row>> => {
      const { data } = await load({ pageNum, pageSize: PAGE_SIZE, isAsc: '', orderByColumn: '', whetherPage: true })
      return { list: data.list, pages: data.isLastPage ? pageNum : pageNum + 1 }
    },
    { pageSize: PAGE_SIZE },
  )
