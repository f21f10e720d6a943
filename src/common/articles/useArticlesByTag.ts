import { shallowRef } from 'vue'
import { type ArticleRow, articleopenquery, type articleopentags } from '@/api/home'
import { useLatest } from '@/utils/latest'
import { useRows } from '@/utils/rows'
import type { Id } from '@/utils/values'

const ALL = 0

/** The content library by tag and by page: everything, or only what is of one type. */
export function useArticlesByTag(loadTags: typeof articleopentags, type?: ArticleRow['type']) {
  const tags = shallowRef<{ name: string; value: Id }[]>([{ name: '全部', value: ALL }])
  const { ask: askForTags, failed: lacksTags } = useLatest(loadTags, ({ data }) => {
    tags.value = [tags.value[0], ...data.map(({ id, name }) => ({ name, value: id }))]
  })
  void askForTags()

  const articles = useRows<ArticleRow, Id>(
    ALL,
    async (pageNum, tag, pageSize) => {
      const paging = { isAsc: 'asc', orderByColumn: '', whetherPage: true, pageNum, pageSize }
      return (await articleopenquery({ ...paging, type, tagId: tag || undefined })).data
    },
    ({ id }) => id,
    20,
  )
  void articles.refresh()

  /** Who loads the page again gets its tags, too. */
  function refresh(): Promise<void> {
    if (lacksTags.value) void askForTags()
    return articles.refresh()
  }

  return { ...articles, refresh, tags, lacksTags, askForTags }
}
