const steps: Record<string, number> = { ArrowLeft: -1, ArrowUp: -1, ArrowRight: 1, ArrowDown: 1 }

/** Arrow keys lead from tab to tab, as screen readers announce; Enter chooses, since choosing may load a list. */
export function walkTabs(event: KeyboardEvent): void {
  const step = steps[event.key]
  const tab = document.activeElement
  if (!step || !tab) return
  event.preventDefault()
  const next = step > 0 ? tab.nextElementSibling : tab.previousElementSibling
  if (next instanceof HTMLElement) next.focus()
}
