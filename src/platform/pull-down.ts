import { onBeforeUnmount, onMounted, ref, type Ref, type ShallowRef } from 'vue'
import { runAs, type Page } from './navigation'

/** How far a page must be pulled, and how much of it stays open while it refreshes. */
export const pullDistance = 60

/** Pull-down of a page that listens for it; a page without such a handler feels nothing. */
export function usePullDown(
  scroller: Readonly<ShallowRef<HTMLElement | null>>,
  handlers: () => (() => unknown)[],
  page: Page,
): { pulled: Ref<number>; isRefreshing: Ref<boolean> } {
  const pulled = ref(0)
  const isRefreshing = ref(false)
  let from: number | undefined

  const start = (event: TouchEvent) => {
    from = handlers().length && scroller.value!.scrollTop <= 0 ? event.touches[0]!.clientY : undefined
  }
  const move = (event: TouchEvent) => {
    if (from === undefined || isRefreshing.value) return
    const distance = event.touches[0]!.clientY - from
    pulled.value =
      distance > 0 && scroller.value!.scrollTop <= 0 ? Math.min(distance / 2, pullDistance * 1.5) : 0
  }
  const end = async () => {
    const isFar = pulled.value >= pullDistance
    pulled.value = 0
    from = undefined
    if (!isFar || isRefreshing.value) return
    isRefreshing.value = true
    await Promise.allSettled(runAs(page, () => handlers().map((handler) => handler())))
    isRefreshing.value = false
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
