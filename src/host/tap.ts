/**
 * The tap under way reaches nothing any more. It is for taps that leave a field whose text is corrected at that
 * moment: the user sees the correction before anything is done with it.
 */
export function stopTap(): void {
  // It may end without a click.
  const ends = ['click', 'pointerdown', 'keydown']
  function end(event: Event): void {
    for (const type of ends) window.removeEventListener(type, end, { capture: true })
    if (event.type !== 'click') return
    event.preventDefault()
    event.stopPropagation()
  }
  for (const type of ends) window.addEventListener(type, end, { capture: true })
}
