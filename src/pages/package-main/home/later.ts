import { defineAsyncComponent, type Component } from 'vue'
import { afterFirstFrame } from '@/platform/idle'

const NEXT_TRY = 3000

/** A component that comes after the first frame, in a file of its own. On a lost line it is fetched until it is there. */
export const later = <Part extends Component>(load: () => Promise<{ default: Part }>): Part =>
  defineAsyncComponent({
    loader: () => afterFirstFrame.then(load),
    onError: (_, retry) => void setTimeout(retry, NEXT_TRY),
  }) as unknown as Part
