/**
 * Leaves the app for the page of a provider that a form names. Of the HTML only the form's address, method and fields
 * count. Returns whether there was such a form.
 */
export function openPayForm(html: string): boolean {
  const given = new DOMParser().parseFromString(html, 'text/html').querySelector('form')
  const address = given?.getAttribute('action') ?? ''
  if (!given || !/^https?:\/\//i.test(address)) return false

  const form = document.createElement('form')
  form.action = address
  form.method = given.getAttribute('method') ?? 'get'
  for (const [name, value] of new FormData(given)) {
    const field = document.createElement('input')
    // Others lose line breaks.
    field.type = 'hidden'
    field.name = name
    field.value = String(value)
    form.append(field)
  }
  document.body.append(form)
  // A field may carry the name "submit".
  HTMLFormElement.prototype.submit.call(form)
  return true
}
