import { inject, onBeforeUnmount, onMounted, ref, type InjectionKey, type Ref } from 'vue'

type Bar = InjectionKey<Readonly<Ref<HTMLElement | null>>>
/** What stays at the upper edge of the page while it scrolls, and at the lower one. */
export const frameHead: Bar = Symbol('frame head')
export const frameFoot: Bar = Symbol('frame foot')

/** What scrolls between them. */
export const frameBody: Bar = Symbol('frame body')

/** Its height in pixels, for what stays in sight beside it. */
export function useBarHeight(bar: Bar): Readonly<Ref<number>> {
  const element = inject(bar, undefined)
  const height = ref(0)
  const sizes = new ResizeObserver(() => (height.value = element?.value?.offsetHeight ?? 0))
  onMounted(() => element?.value && sizes.observe(element.value))
  onBeforeUnmount(() => sizes.disconnect())
  return height
}
