import { inject, onBeforeUnmount, onMounted, ref, type InjectionKey, type Ref } from 'vue'

/** What stays at the upper edge of the page while it scrolls. */
export const frameHead: InjectionKey<Readonly<Ref<HTMLElement | null>>> = Symbol('frame head')

/** Its height in pixels, for what stays in sight below it. */
export function useHeadHeight(): Readonly<Ref<number>> {
  const head = inject(frameHead, undefined)
  const height = ref(0)
  const sizes = new ResizeObserver(() => (height.value = head?.value?.offsetHeight ?? 0))
  onMounted(() => head?.value && sizes.observe(head.value))
  onBeforeUnmount(() => sizes.disconnect())
  return height
}
