import { packages } from 'virtual:pages'
import { whenIdle } from './idle'

/** Fetches all sub-packages, one after another while nothing else is to do: no later page then waits for the line. */
export function fetchAhead(): void {
  const loaders = Object.values(packages)
  const next = async () => {
    const load = loaders.shift()
    if (!load) return
    // What a lost line kept back comes with the page that needs it.
    await load().catch(() => {})
    whenIdle(next)
  }
  whenIdle(next)
}
