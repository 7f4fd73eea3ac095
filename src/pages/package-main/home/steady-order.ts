import { onMounted, onScopeDispose, watch, type Ref } from 'vue'

/**
 * In its own place, a card that comes late would push others from under a finger. While people may reach for one, new ones
 * join below; `isSettled` ending puts all in order.
 */
export function useSteadyOrder(column: Ref<HTMLElement | null>, isSettled: () => boolean): void {
  let added = 0
  const observer = new MutationObserver((changes) => {
    if (!isSettled()) return
    for (const card of changes.flatMap(({ addedNodes }) => [...addedNodes]))
      if (card instanceof HTMLElement) card.style.order = String(++added)
  })
  onMounted(() => observer.observe(column.value!, { childList: true }))
  onScopeDispose(() => observer.disconnect())
  watch(isSettled, () => {
    for (const card of column.value?.children ?? []) (card as HTMLElement).style.order = ''
  })
}
