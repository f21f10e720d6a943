import { afterEach, expect, test, vi } from 'vitest'
import { openPayForm } from '@/host/device/payForm'

const submit = vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(() => {})

afterEach(() => {
  submit.mockClear()
  document.body.replaceChildren()
})

test('a pay form brings its address, method and fields, and nothing else', () => {
  const html = `<form action="https://pay.test/gate?a=1" method="post" target="_blank" onsubmit="steal()">
    <input type="hidden" name="submit" value='{"sum":\n"1.00"}'><input type="hidden" name="method" value="pay"><img src="x">
  </form><script>document.forms[0].submit()</script>`
  expect(openPayForm(html)).toBe(true)
  expect(submit).toHaveBeenCalledOnce()
  const [form] = document.forms
  expect([...new FormData(form)]).toEqual([
    ['submit', '{"sum":\n"1.00"}'],
    ['method', 'pay'],
  ])
  expect(form.attributes).toHaveLength(2)
  expect([form.getAttribute('action'), form.getAttribute('method')]).toEqual(['https://pay.test/gate?a=1', 'post'])
})

test.each(['', '支付失败', '<form action="javascript:steal()"></form>', '<form><input name="a"></form>'])(
  'no pay form: %s',
  (html) => {
    expect(openPayForm(html)).toBe(false)
    expect(submit).not.toHaveBeenCalled()
  },
)
