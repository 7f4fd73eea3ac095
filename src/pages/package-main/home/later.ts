import { defineAsyncComponent, h, type Component } from 'vue'
import { afterFirstFrame } from '@/platform/idle'
import { tellOfLostLine } from '@/platform/on-demand'

const NEXT_TRY = 3000

/** Shows where a file takes its time. Drawn by hand: the first frame carries it. */
const Outline = () => {
  const line = () => h('i', { class: 'skeleton' })
  const card = () => h('div', { class: 'card' }, [line(), line()])
  return h('div', { class: 'cards', role: 'status', 'aria-label': '加载中' }, [card(), card(), card()])
}

/**
 * A component that comes after the first frame, in a file of its own. On a lost line it is fetched until it is there. Whoever
 * waits for it learns why, and where the server has a newer build in its place, that only a restart helps.
 */
export const later = <Part extends Component>(load: () => Promise<{ default: Part }>): Part =>
  defineAsyncComponent({
    loader: () => afterFirstFrame.then(load),
    loadingComponent: Outline,
    onError(_reason, retry, _fail, attempts) {
      // A single loss passes by itself.
      if (attempts === 2) tellOfLostLine()
      setTimeout(retry, NEXT_TRY)
    },
  }) as unknown as Part
