import { ref, shallowRef } from 'vue'
import { usePage } from '@/host'
import { type ArticleRow, articleopenquery, type articleopentags } from '@/api/home'
import { useLatest } from '@/utils/latest'
import { usePagedList } from '@/utils/pagedList'
import type { Id } from '@/utils/values'

const ALL = 0
const PAGE_SIZE = 20

/** The content library by tag and by page: everything, or only what is of one type. */
export function useArticlesByTag(loadTags: typeof articleopentags, type?: ArticleRow['type']) {
  const page = usePage()

  const tag = ref<Id>(ALL)
  const tags = shallowRef<{ name: string; value: Id }[]>([{ name: '全部', value: ALL }])
  const { ask: askForTags, failed: lacksTags } = useLatest(loadTags, ({ data }) => {
    tags.value = [tags.value[0], ...data.map(({ id, name }) => ({ name, value: id }))]
  })
  void askForTags()

  const articles = usePagedList(
    async (pageNum) => {
      const paging = { isAsc: 'asc', orderByColumn: '', whetherPage: true, pageNum, pageSize: PAGE_SIZE }
      return (await articleopenquery({ ...paging, type, tagId: tag.value || undefined })).data
    },
    { idOf: ({ id }) => id, pageSize: PAGE_SIZE },
  )
  void articles.refresh()

  function changeTag(chosen: Id): void {
    tag.value = chosen
    page.scrollTo(0)
    void articles.refresh()
  }

  /** Who loads the page again gets its tags, too. */
  function refresh(): Promise<void> {
    if (lacksTags.value) void askForTags()
    return articles.refresh()
  }

  return { ...articles, refresh, tag, tags, lacksTags, askForTags, changeTag }
}
