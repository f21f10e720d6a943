import { beforeEach, expect, it, vi } from 'vitest'
import type * as host from '@/host'
import { NetworkFailure } from '@/host'
import { usePagedList } from '@/utils/pagedList'

vi.mock('@/host', async (original) => ({
  ...(await original<typeof host>()),
  usePage: () => ({ holdRows: (change: () => void) => change() }),
}))

let rows: number[]
const load = async (pageNum: number, size: number) => ({
  list: rows.slice(pageNum * size - size, pageNum * size),
  total: rows.length,
})
const paged = () => usePagedList(load, { idOf: (row) => row, pageSize: 3 })

beforeEach(() => (rows = [1, 2, 3, 4, 5, 6, 7, 8]))

it.each<[string, () => number[]]>([
  ['leave', () => [4, 5, 6, 7, 8]],
  ['leave one by one', () => rows.slice(1)],
  ['come', () => [-2, -1, 0, 1, 2, 3, 4, 5, 6, 7, 8]],
  ['stay', () => rows],
])('rows that %s while a list is read leave none out and none twice', async (_, change) => {
  const { list, refresh, more, state } = paged()
  await refresh()
  for (let page = 0; page < 4; page++) {
    rows = change()
    await more()
  }
  expect([list.value, state.value]).toEqual([[1, 2, 3, 4, 5, 6, 7, 8], 'complete'])
})

it.each(['before', 'after'])('the listed rows are renewed %s the next ones are asked for', async (when) => {
  const { list, refresh, lookAgain, more, state } = paged()
  await refresh()
  await more()
  rows = [0, 1, 2, 4, 5, 6, 7, 8, 9, 10]
  await Promise.all(when === 'before' ? [lookAgain(), more()] : [more(), lookAgain()])
  expect(list.value).toEqual([0, 1, 2, 4, 5, 6, 7, 8, 9])
  await more()
  expect([list.value, state.value]).toEqual([rows, 'complete'])
})

it('of two looks at the rows the later one counts, whichever is answered first', async () => {
  const held: (() => void)[] = []
  const { list, refresh, lookAgain } = usePagedList<number>(
    async (...asked) => {
      const page = await load(...asked)
      if (list.value.length) await new Promise<void>((answer) => held.push(answer))
      return page
    },
    { idOf: (row) => row, pageSize: 3 },
  )
  await refresh()
  const earlier = lookAgain()
  rows = [4, 5, 6]
  const later = lookAgain()
  await vi.waitFor(() => expect(held).toHaveLength(2))
  held[1]()
  await later
  held[0]()
  await earlier
  expect(list.value).toEqual([4, 5, 6])
})

it.each<[string, number, number[]]>([
  ['one lost request', 1, [0, 1, 2, 3, 4, 5]],
  ['a lost line', 9, [1, 2, 3, 4, 5, 6]],
])('%s leaves who comes back where he was', async (_, lost, shown) => {
  let left = 0
  const { list, refresh, more, lookAgain, state } = usePagedList<number>(
    async (...asked) => {
      if (left-- > 0) throw new Error('lost', { cause: new NetworkFailure() })
      return load(...asked)
    },
    { idOf: (row) => row, pageSize: 3 },
  )
  await refresh()
  await more()
  rows = [0, ...rows]
  left = lost
  await lookAgain().catch(() => {})
  expect(list.value).toEqual(shown)

  // The same while the next page has not come.
  left = 1
  await more().catch(() => {})
  expect(state.value).toBe('failed')
  await lookAgain()
  expect([list.value, state.value]).toEqual([rows, 'complete'])
})

it('a row that was taken away while the others are renewed does not return', async () => {
  const { list, refresh, lookAgain } = paged()
  await refresh()
  const renewed = lookAgain()
  list.value = [1, 3]
  rows = [1, 3, 4, 5]
  await renewed
  expect(list.value).toEqual([1, 3, 4])
})

it('ends where the whole list comes each time, without a total', async () => {
  const all = Array.from({ length: 12 }, (_, id) => id)
  const { list, refresh, more, state } = usePagedList(async () => ({ list: all }), { idOf: (row) => row })
  await refresh()
  await more()
  expect([list.value, state.value]).toEqual([all, 'complete'])
})
