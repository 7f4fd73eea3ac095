import { whenIdle } from './idle'
import { preload, type Address } from './navigation'

/**
 * Fetches the sub-packages of pages that people are likely to open next, one after another while nothing else is to do:
 * these then don't wait for the line. Whoever saves data pays only for what they do open.
 */
export function prefetch(...urls: Address[]): void {
  const { connection } = navigator as { connection?: { saveData?: boolean } }
  if (connection?.saveData) return
  const next = async () => {
    const url = urls.shift()
    if (!url) return
    // What a lost line kept back comes with the page that needs it.
    await preload(url)?.catch(() => {})
    whenIdle(next)
  }
  whenIdle(next)
}
