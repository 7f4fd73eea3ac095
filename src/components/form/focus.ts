/**
 * Puts the person where something must be mended. What stands there is selected, so that typing replaces it; a value
 * that is chosen elsewhere lights up. Of several names, with blanks between, the first counts that is there.
 */
export function focusField(form: HTMLFormElement | null, names = ''): void {
  const found = names.split(' ').map((name) => form?.elements.namedItem(name))
  const field = found.find((element) => !!element)
  if (!(field instanceof HTMLElement)) return
  // A dialog that closes gives the focus back first.
  requestAnimationFrame(() => {
    field.focus()
    // Left to itself, the browser is content with a place behind the bar at the lower edge.
    field.scrollIntoView({ block: 'center' })
    if (field instanceof HTMLInputElement) field.select()
    if (!(field instanceof HTMLButtonElement)) return
    field.animate([{ backgroundColor: 'var(--color-bg-k2)' }, {}], { duration: 1500, easing: 'ease-in' })
  })
}

/** The keyboard's enter key leads on to the next empty field; when there is none, it sends the form. */
export function enterNextField(event: KeyboardEvent): void {
  const from = event.target as HTMLInputElement
  const fields = Array.from(from.form?.querySelectorAll<HTMLInputElement>('.field > input') ?? [])
  if (!fields.includes(from) || !from.value) return
  const next = fields.slice(fields.indexOf(from)).find(({ value }) => !value)
  if (!next) return
  event.preventDefault()
  next.focus()
}
