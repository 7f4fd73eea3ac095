import { onBeforeUnmount, onMounted, ref, type Ref, type ShallowRef } from 'vue'
import type { Page } from './navigation'
import { runAs } from './page-at-work'

/** How far a page must be pulled, and how much of it stays open while it refreshes. */
export const pullDistance = 60

/** Popups, and boxes that scroll by themselves, keep their touches. */
function isOfPage(touched: Element, scroller: Element): boolean {
  for (let element: Element | null = touched; element; element = element.parentElement) {
    if (element.scrollTop > 0) return false
    if (element === scroller) return true
    if (getComputedStyle(element).position === 'fixed') return false
  }
  return false
}

/** Pull-down of a page that listens for it; a page without such a handler feels nothing. */
export function usePullDown(
  scroller: Readonly<ShallowRef<HTMLElement | null>>,
  handlers: () => (() => unknown)[],
  page: Page,
): { pulled: Ref<number>; isRefreshing: Ref<boolean> } {
  const pulled = ref(0)
  const isRefreshing = ref(false)
  let from: Touch | undefined

  const start = (event: TouchEvent) => {
    const canPull = handlers().length && isOfPage(event.target as Element, scroller.value!)
    from = canPull ? event.touches[0] : undefined
  }
  const move = (event: TouchEvent) => {
    if (!from || isRefreshing.value) return
    const { clientX, clientY } = event.touches[0]!
    const distance = clientY - from.clientY
    // Whoever swipes sideways means something else.
    if (!pulled.value && Math.abs(clientX - from.clientX) > distance) return void (from = undefined)
    pulled.value =
      distance > 0 && scroller.value!.scrollTop <= 0 ? Math.min(distance / 2, pullDistance * 1.5) : 0
  }
  const end = async () => {
    const isFar = pulled.value >= pullDistance
    pulled.value = 0
    from = undefined
    if (!isFar || isRefreshing.value) return
    isRefreshing.value = true
    try {
      await runAs(page, () => Promise.all(handlers().map(async (handler) => handler())))
    } finally {
      isRefreshing.value = false
    }
  }

  const touches = { touchstart: start, touchmove: move, touchend: end, touchcancel: end } as const
  onMounted(() => {
    for (const [name, handler] of Object.entries(touches)) {
      scroller.value!.addEventListener(name, handler as EventListener, { passive: true })
    }
  })
  onBeforeUnmount(() => {
    for (const [name, handler] of Object.entries(touches)) {
      scroller.value?.removeEventListener(name, handler as EventListener)
    }
  })
  return { pulled, isRefreshing }
}
