import { createApp } from 'vue'
import { expect, it, vi } from 'vitest'
import { emptyChart, toggleMark } from '@/domain/denture/productStep/chart'
import DentureTooth from '@/routes/create/dentureTeeth/component/DentureTooth.vue'

const dental = ['27', '28', '11', '21', '36'].reduce(
  (chart, tooth) => toggleMark(chart, tooth, 'selected'),
  emptyChart(),
)

function show(props: object) {
  const heard = vi.fn()
  const root = document.createElement('div')
  createApp(DentureTooth, { dental, orderProperty: '常规', onToothchange: heard, ...props }).mount(root)
  return { heard, cells: [...root.querySelectorAll<HTMLElement>('[data-tooth]')] }
}

it.each([
  [{}, '11连冠 27连冠'],
  [{ dentureType: [1, 3] }, '11连冠 11桩核 21桩核 27连冠 27桩核 28桩核 36桩核'],
  [{ orderProperty: '种植', dentureType: [1, 2] }, '11连冠 11植体 21植体 27连冠 27植体 28植体 36植体'],
  [{ orderProperty: '仅贴面', dentureType: [1, 2, 3] }, ''],
])('offers at chosen teeth, with %o, the marks %s', (props, expected) => {
  const marks = show(props).cells.flatMap((cell) => cell.getAttribute('aria-label') ?? [])
  expect(marks.join(' ')).toBe(expected)
})

it('tells each tap, and none once the order is paid', () => {
  const { cells, heard } = show({})
  cells.forEach((cell) => cell.click())
  expect(heard).toHaveBeenCalledTimes(34)
  expect(heard).toHaveBeenCalledWith('11', 'isConjoined')

  const paid = show({ isUnpaid: false })
  paid.cells.forEach((cell) => cell.click())
  expect(paid.heard).not.toHaveBeenCalled()
})
