import { ref } from 'vue'
import { hideToast } from '@/platform/dialogs'
import { DOUBLE_TAP } from '@/platform/double-tap'
import { throttle } from '@/utils/common/pacing'
import { tellFailure } from '@/utils/tell-failure'

/** What a form's strong button does, or one of several, one at a time. */
export function useSubmit<Given extends unknown[]>(work: (...given: Given) => Promise<unknown>) {
  const isBusy = ref(false)
  return {
    isBusy,
    async submit(...given: Given): Promise<void> {
      if (isBusy.value) return
      isBusy.value = true
      // A word about the tap before would keep a lost line from being told.
      hideToast()
      try {
        await work(...given)
      } catch (failure) {
        tellFailure(failure)
        // A fault of our own is the error hook's.
        if (failure instanceof Error) throw failure
      } finally {
        isBusy.value = false
      }
    },
  }
}

/** The same for what may be over at once: the second half of a double tap would take a like back, or save a picture twice. */
export const useSingleTap = (work: () => Promise<unknown>): (() => void) =>
  throttle(useSubmit(work).submit, DOUBLE_TAP)
