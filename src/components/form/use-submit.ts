import { ref } from 'vue'
import { tellFailure } from '@/utils/tell-failure'

/** What a form's strong button does, one at a time. */
export function useSubmit(work: () => Promise<unknown>) {
  const isBusy = ref(false)
  return {
    isBusy,
    async submit(): Promise<void> {
      if (isBusy.value) return
      isBusy.value = true
      try {
        await work()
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
