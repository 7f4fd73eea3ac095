import { onScopeDispose, ref } from 'vue'
import { goBack } from '@/mixins/travelMixin'
import { tellFailure } from './tell-failure'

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

/** Leaves the page after so many milliseconds, in which the person reads how it went and may leave sooner. */
export function useLeaving(): (delay?: number) => Promise<void> {
  let hasLeft = false
  onScopeDispose(() => (hasLeft = true))
  return async (delay = 0) => {
    await new Promise((resolve) => setTimeout(resolve, delay))
    if (!hasLeft) await goBack()
  }
}
