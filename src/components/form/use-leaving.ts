import { onScopeDispose } from 'vue'
import { goBack } from '@/mixins/travelMixin'
import { pause } from '@/platform/idle'

/** Leaves the page after so many milliseconds, in which the person reads how it went and may leave sooner. */
export function useLeaving(): (delay?: number, pages?: number) => Promise<void> {
  let hasLeft = false
  onScopeDispose(() => (hasLeft = true))
  return async (delay = 0, pages = 1) => {
    await pause(delay)
    if (!hasLeft) await goBack(pages)
  }
}
