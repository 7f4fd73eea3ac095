/** Puts the person where something must be mended. What stands there is selected, so that typing replaces it. */
export function focusField(form: HTMLFormElement | null, name: string | undefined): void {
  const field = form?.elements.namedItem(name ?? '')
  if (!(field instanceof HTMLInputElement)) return
  // A dialog that closes gives the focus back first.
  requestAnimationFrame(() => {
    field.focus()
    field.select()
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
