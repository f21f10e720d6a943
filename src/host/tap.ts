/**
 * The tap under way reaches nothing any more. It is for taps that leave a field whose text is corrected at that
 * moment: the user sees the correction before anything is done with it.
 */
export function stopTap(): void {
  const ended = new AbortController()
  const until = { capture: true, signal: ended.signal }
  const end = () => ended.abort()
  window.addEventListener(
    'click',
    (event) => {
      event.preventDefault()
      event.stopPropagation()
      end()
    },
    until,
  )
  // It may end without a click.
  window.addEventListener('pointerdown', end, until)
  window.addEventListener('keydown', end, until)
}
