import postcss from 'postcss'
import { expect, test } from 'vitest'
import { flexGaps } from '../../scripts/flexGaps'

const older = async (css: string) => {
  const { root } = await postcss([flexGaps]).process(css, { from: undefined })
  const rules: string[] = []
  root.walkAtRules('supports', (one) => void rules.push(one.nodes!.join('').replace(/\s+/g, ' ')))
  return rules
}

test.each([
  ['.a, .b { display: flex; gap: 8px }', ['.a > * + *, .b > * + * { margin-left: 8px }']],
  ['.a { display: inline-flex; flex-direction: column; gap: 8px 4px }', ['.a > * + * { margin-top: 8px }']],
  ['.a { display: flex; flex-wrap: wrap; gap: 0 4px }', ['.a > * { margin-right: 4px }']],
  ['.a { display: flex; gap: calc(1px + 2px) 4px }', ['.a > * + * { margin-left: 4px }']],
  ['.a { display: grid; gap: 8px } .b { display: flex }', []],
])('on older phones %s keeps its parts apart', async (css, rules) => {
  expect(await older(css)).toEqual(rules)
})
