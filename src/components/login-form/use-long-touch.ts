import { onScopeDispose } from 'vue'

const LONG = 3000

/** Listeners for an element on which a finger that stays for three seconds starts something. */
export function useLongTouch(work: () => unknown): Record<string, () => void> {
  let timer: ReturnType<typeof setTimeout> | undefined
  const end = (): void => clearTimeout(timer)
  const start = (): void => {
    end()
    timer = setTimeout(work, LONG)
  }
  onScopeDispose(end)
  return { touchstartPassive: start, touchmovePassive: end, touchendPassive: end, touchcancelPassive: end }
}
