import { ref, type Ref } from 'vue'
import { onPageScroll, pageScrollTo } from '@/platform/navigation'

/** A section may lie so far below the tabs, and its tab is still the current one. */
const SLACK = 24
const SPACE = 12
const SCROLLING = 500

/**
 * Tabs that lead to the sections of a long page, and follow when it is scrolled by hand. `hasWhole`: the first tab stands
 * for all of them.
 */
export function useSectionTabs(sections: Readonly<Ref<HTMLElement[] | null>>, { hasWhole = false } = {}) {
  const tab = ref(0)
  const first = Number(hasWhole)
  /** While a tap on a tab still moves the page, it says which tab is the current one. */
  let movedUntil = 0

  onPageScroll((top: number) => {
    if (performance.now() < movedUntil) return
    const passed = (sections.value ?? []).filter(({ offsetTop }) => offsetTop - SLACK < top)
    tab.value = top ? Math.max(0, passed.length - 1 + first) : 0
  })

  return {
    tab,
    open(wanted: number): void {
      movedUntil = performance.now() + SCROLLING
      tab.value = wanted
      const section = sections.value?.[Math.max(0, wanted - first)]
      if (section) pageScrollTo(Math.max(0, section.offsetTop - SPACE))
    },
  }
}
