import { onScopeDispose, ref, watch } from 'vue'

/** A question in a popup of the page's own. Closing it without an answer is a no, and so is leaving the page. */
export function useQuestion() {
  const isOpen = ref(false)
  let settle = (_isYes: boolean): void => {}
  const answer = (isYes: boolean): void => {
    settle(isYes)
    isOpen.value = false
  }
  watch(isOpen, (isNowOpen) => isNowOpen || settle(false))
  onScopeDispose(() => settle(false))
  return {
    isOpen,
    answer,
    ask: (): Promise<boolean> => {
      settle(false)
      isOpen.value = true
      return new Promise((resolve) => (settle = resolve))
    },
  }
}
