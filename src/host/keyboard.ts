/** Keeps the field that is typed into in sight when the keyboard takes its room. */
export function followKeyboard(): void {
  const room = window.visualViewport
  let height = room?.height ?? 0
  room?.addEventListener('resize', () => {
    const field = document.activeElement
    if (room.height < height && field?.matches('input, textarea')) field.scrollIntoView({ block: 'center' })
    height = room.height
  })
}
