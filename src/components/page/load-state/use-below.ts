import { ref, watch, type Ref } from 'vue'
import { nextPicture } from '@/platform/idle'

/** What fills the screen of a long page is painted first, and what lies below it right after: then this is true. */
export function useBelow(isLoaded: () => boolean): Ref<boolean> {
  const isBelowShown = ref(false)
  watch(isLoaded, (isDone) => isDone && nextPicture().then(() => (isBelowShown.value = true)), {
    immediate: true,
  })
  return isBelowShown
}
