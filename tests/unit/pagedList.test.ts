import { beforeEach, expect, it, vi } from 'vitest'
import { usePagedList } from '@/utils/pagedList'

let rows: number[]
const load = async (pageNum: number, size: number) => ({
  list: rows.slice(pageNum * size - size, pageNum * size),
  total: rows.length,
})
const paged = () => usePagedList(load, { idOf: (row) => row, pageSize: 3 })

beforeEach(() => (rows = [1, 2, 3, 4, 5, 6, 7, 8]))

it.each<[string, () => number[], number[]]>([
  ['leave', () => (rows = [4, 5, 6, 7, 8]), [1, 2, 3, 4, 5, 6, 7, 8]],
  ['come', () => (rows = [-2, -1, 0, ...rows]), [1, 2, 3, 4, 5, 6, 7, 8]],
  ['stay', () => rows, [1, 2, 3, 4, 5, 6, 7, 8]],
])('rows that %s while a list is read leave none out and none twice', async (_, change, read) => {
  const { list, refresh, more, state } = paged()
  await refresh()
  change()
  for (let page = 0; page < 4; page++) await more()
  expect([list.value, state.value]).toEqual([read, 'complete'])
})

it.each(['before', 'after'])('the listed rows are renewed %s the next ones are asked for', async (when) => {
  const { list, refresh, renew, more, state } = paged()
  await refresh()
  await more()
  rows = [0, 1, 2, 4, 5, 6, 7, 8, 9, 10]
  await Promise.all(when === 'before' ? [renew(), more()] : [more(), renew()])
  expect([...list.value].sort((one, other) => one - other)).toEqual([0, 1, 2, 4, 5, 6, 7, 8, 9])
  await more()
  expect([list.value.length, state.value]).toEqual([10, 'complete'])
})

it('of two looks at the rows the later one counts, whichever is answered first', async () => {
  const held: (() => void)[] = []
  const { list, refresh, renew } = usePagedList<number>(
    async (...asked) => {
      const page = await load(...asked)
      if (list.value.length) await new Promise<void>((answer) => held.push(answer))
      return page
    },
    { idOf: (row) => row, pageSize: 3 },
  )
  await refresh()
  const earlier = renew()
  rows = [4, 5, 6]
  const later = renew()
  await vi.waitFor(() => expect(held).toHaveLength(2))
  held[1]()
  await later
  held[0]()
  await earlier
  expect(list.value).toEqual([4, 5, 6])
})

it('who comes back on a bad line finds the rows where he has left them', async () => {
  let isLost = false
  const { list, refresh, more, lookAgain } = usePagedList(
    async (...asked) => {
      if (isLost) throw new Error('lost')
      return load(...asked)
    },
    { pageSize: 3 },
  )
  await refresh()
  await more()
  isLost = true
  await expect(lookAgain()).rejects.toThrow('lost')
  expect(list.value).toEqual([1, 2, 3, 4, 5, 6])
})
