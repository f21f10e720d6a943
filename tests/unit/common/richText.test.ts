import { createApp, h } from 'vue'
import { expect, it } from 'vitest'
import RichText from '@/common/ui/RichText.vue'
import { getReplaceText } from '@/domain/order/eventContent'

function shown(html: string): string {
  const root = document.createElement('div')
  createApp(() => h(RichText, { html })).mount(root)
  return root.querySelector('.rich-text')!.innerHTML
}

const png = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='

it.each([
  ['<b onclick="x()">粗</b><script>x()</script><iframe src="//a"></iframe>', '<b>粗</b>'],
  ['<p style="position:fixed;color:red;background:url(//a)">红</p>', '<p style="color:red">红</p>'],
  ['<a href="javascript:x()">链接</a>', '链接'],
  [
    '<img src="javascript:x()"><img src="https://a/b.png" onerror="x()">',
    '<img loading="lazy"><img src="https://a/b.png" loading="lazy">',
  ],
])('cleans %s', (html, result) => {
  expect(shown(html)).toBe(result)
})

it('shows a remark as it was typed, with its pictures', () => {
  const remark = `左<b>侧</b>[11, 12][note]\n见图[${png}]后`
  const html = shown(getReplaceText(remark))
  expect(html).toContain('左&lt;b&gt;侧&lt;/b&gt;[11, 12][note]\n<br>见图<img')
  expect(html).toContain(`src="data:image/png;base64,${png}"`)
  expect(html).toMatch(/>后$/)
})
