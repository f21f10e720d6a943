/** Keeps the field that is typed into in sight when the keyboard takes its room. */
function keepInSight(): void {
  const room = window.visualViewport
  let height = room?.height ?? 0
  room?.addEventListener('resize', () => {
    const field = document.activeElement
    if (room.height < height && field?.matches('input, textarea')) field.scrollIntoView({ block: 'center' })
    height = room.height
  })
}

/**
 * While characters are being chosen, a form doesn't hear of them yet. Whoever taps something else has chosen; iPhones
 * leave the choice open then.
 */
function endChoices(): void {
  let field: HTMLElement | undefined
  document.addEventListener('compositionstart', ({ target }) => (field = target as HTMLElement))
  document.addEventListener('compositionend', ({ target }) => {
    field = undefined
    target!.dispatchEvent(new Event('input', { bubbles: true }))
  })
  document.addEventListener('click', ({ target }) => target !== field && field?.blur(), { capture: true })
}

export function followKeyboard(): void {
  keepInSight()
  endChoices()
}

/** For "keydown.enter": leaves the field, unless characters were chosen by it. Safari tells that by the code alone. */
export function leaveField({ target, isComposing, keyCode }: KeyboardEvent): void {
  if (!isComposing && keyCode !== 229) (target as HTMLElement).blur()
}
