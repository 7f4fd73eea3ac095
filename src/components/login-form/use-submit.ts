import { onScopeDispose, ref } from 'vue'
import { goBack } from '@/mixins/travelMixin'

/** What a form's strong button does, one at a time. */
export function useSubmit(work: () => Promise<unknown>) {
  const isBusy = ref(false)
  return {
    isBusy,
    async submit(): Promise<void> {
      if (isBusy.value) return
      isBusy.value = true
      // A transport failure has been shown already.
      await work().catch(() => {})
      isBusy.value = false
    },
  }
}

/** Leaves the page after so many milliseconds, in which the person reads how it went and may leave sooner. */
export function useLeaving(): (delay: number) => Promise<void> {
  let leaving: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(leaving))
  return (delay) =>
    new Promise((done) => {
      leaving = setTimeout(() => void goBack().then(done), delay)
    })
}
