/** Browsers count a slower second tap as well; by then somebody has seen what is new, and means it. */
export const DOUBLE_TAP = 250

/**
 * Whoever taps twice means what was there at first, not what has taken its place meanwhile, and doesn't fold again what the
 * first tap has unfolded. `things` are those that give way to one another, as a selector. The listener belongs into the
 * capturing phase.
 */
export function dropSecondHalf(things: string): (event: MouseEvent) => void {
  let tapped: Element | null
  let unfolded: Element | null
  let tappedAt = 0
  return (event) => {
    const target = event.target as Element
    const thing = target.closest(things)
    const folding = target.closest('[aria-expanded]')
    const isSecond = event.detail > 1 && event.timeStamp - tappedAt < DOUBLE_TAP
    tappedAt = event.timeStamp
    if (!isSecond) [tapped, unfolded] = [thing, folding]
    if (thing === tapped && !(isSecond && folding && folding === unfolded)) return
    event.stopPropagation()
    event.preventDefault()
  }
}
