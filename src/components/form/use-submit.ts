import { ref } from 'vue'
import { hideToast } from '@/platform/dialogs'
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
