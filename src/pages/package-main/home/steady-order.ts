import { onMounted, onScopeDispose, watch, type Ref } from 'vue'

/**
 * In its own place, a card that comes late would push others from under a finger. While people may reach for one, new ones
 * join below those in sight; `isSettled` ending puts all in order.
 */
export function useSteadyOrder(column: Ref<HTMLElement | null>, isSettled: () => boolean): void {
  const cards = () => [...(column.value?.children ?? [])] as HTMLElement[]

  function join(added: HTMLElement[]): void {
    // Out of the way of those that are measured.
    for (const card of added) card.style.order = '1000'
    const top = (card: HTMLElement) => card.getBoundingClientRect().top
    const order = cards()
      .filter((card) => !added.includes(card))
      .toSorted((a, b) => top(a) - top(b))
    const below = order.findIndex((card) => top(card) >= innerHeight)
    order.splice(below < 0 ? order.length : below, 0, ...added)
    for (const [place, card] of order.entries()) card.style.order = String(place)
  }

  const observer = new MutationObserver((changes) => {
    const added = changes.flatMap(({ addedNodes }) => [...addedNodes])
    if (isSettled()) join(added.filter((node) => node instanceof HTMLElement))
  })
  onMounted(() => observer.observe(column.value!, { childList: true }))
  onScopeDispose(() => observer.disconnect())
  watch(isSettled, () => {
    for (const card of cards()) card.style.order = ''
  })
}
