/*
 * What browsers of phones that clinics still carry lack. `npm test` tells when the built app uses more of the language
 * than they know; of what a browser brings beside it, the tables at MDN tell.
 */
import 'core-js/modules/es.array.at.js'
import 'core-js/modules/es.array.find-last.js'
import 'core-js/modules/es.array.find-last-index.js'
import 'core-js/modules/es.array.with.js'
import 'core-js/modules/es.array.to-sorted.js'
import 'core-js/modules/es.array.to-reversed.js'
import 'core-js/modules/es.array.to-spliced.js'
import 'core-js/modules/es.object.has-own.js'
import 'core-js/modules/es.string.at-alternative.js'
import 'core-js/modules/es.string.replace-all.js'

AbortSignal.timeout ??= (time) => {
  const ending = new AbortController()
  setTimeout(() => ending.abort(), time)
  return ending.signal
}

AbortSignal.prototype.throwIfAborted ??= function () {
  if (this.aborted) throw this.reason ?? new DOMException('aborted', 'AbortError')
}

window.reportError ??= (error) => {
  setTimeout(() => {
    throw error
  })
}

// A style sheet keeps taps away there.
if (!('inert' in HTMLElement.prototype)) {
  Object.defineProperty(HTMLElement.prototype, 'inert', {
    get(this: HTMLElement) {
      return this.hasAttribute('inert')
    },
    set(this: HTMLElement, inert: boolean) {
      this.toggleAttribute('inert', inert)
    },
  })
}

// Pages end above the buttons at their bottom, and longer texts are typed into a box.
if (!CSS.supports('selector(:has(a))')) {
  const footers = document.getElementsByClassName('footer')
  const areas = document.getElementsByTagName('textarea')
  const mark = () => {
    for (const footer of footers) footer.parentElement!.dataset.hasFooter = ''
    for (const area of areas) {
      const field = area.closest<HTMLElement>('.van-field')
      if (field && !field.querySelector('.van-field__label')) field.dataset.isBox = ''
    }
  }
  new MutationObserver(mark).observe(document, { childList: true, subtree: true })
}

/** With one radius, as the app's pictures have it. */
CanvasRenderingContext2D.prototype.roundRect ??= function (x, y, width, height, radius) {
  const round = Number(radius)
  this.moveTo(x + round, y)
  this.arcTo(x + width, y, x + width, y + height, round)
  this.arcTo(x + width, y + height, x, y + height, round)
  this.arcTo(x, y + height, x, y, round)
  this.arcTo(x, y, x + width, y, round)
  this.closePath()
}
