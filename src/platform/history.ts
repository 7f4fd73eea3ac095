/**
 * Keeps the browser's history in step with the page stack: one entry for each page, its address behind the "#".
 *
 * Going back in the browser takes effect later, so moves are written one after another; the stack never waits.
 */
interface Place {
  depth: number
}
interface Listener {
  /** Whether the page on top keeps the person from going back. */
  refusesBack(): boolean
  /** The person moved by the browser's buttons. False: there is no page, so the address goes back too. */
  moved(steps: number, address: string): Promise<boolean>
}

const SETTLE_LIMIT = 500
let here = 0
let writing: Promise<void> = Promise.resolve()
let expected: (() => void) | undefined

export const depth = (): number => here
export const currentAddress = (): string => decodeURI(location.hash.replace(/^#\/?/, ''))

const hash = (address: string): string => `#/${address}`
const write = (move: () => void | Promise<void>): void => {
  writing = writing.then(move)
}

/** Places an entry below the first page, so that its "back" can be handled too. */
export function begin(address: string): void {
  const known = (window.history.state as Place | null)?.depth
  if (known === undefined) {
    window.history.replaceState({ depth: -1 } satisfies Place, '', hash(address))
    window.history.pushState({ depth: 0 } satisfies Place, '', hash(address))
    here = 0
  } else {
    here = Math.max(known, 0)
    window.history.replaceState({ depth: here } satisfies Place, '', hash(address))
  }
}

export function push(address: string): void {
  const depth = ++here
  write(() => window.history.pushState({ depth } satisfies Place, '', hash(address)))
}

export function replace(address: string): void {
  const depth = here
  write(() => window.history.replaceState({ depth } satisfies Place, '', hash(address)))
}

export function restart(address: string): void {
  if (here > 0) back(here)
  replace(address)
}

/** With `reported` the listener hears of the move as if the person had pressed the browser's button. */
export function back(steps: number, reported = false): void {
  if (reported) return window.history.go(-steps)
  here -= steps
  write(() => travel(-steps))
}

function travel(steps: number): Promise<void> {
  return new Promise((resolve) => {
    const done = () => {
      clearTimeout(timer)
      expected = undefined
      resolve()
    }
    const timer = setTimeout(done, SETTLE_LIMIT)
    expected = done
    window.history.go(steps)
  })
}

export function listen(listener: Listener): void {
  window.addEventListener('popstate', async (event) => {
    if (expected) return expected()
    const place = event.state as Place | null
    // An address typed by hand or a plain link: a page on top of the others.
    const target = place?.depth ?? here + 1
    if (!place) window.history.replaceState({ depth: target } satisfies Place, '')
    const steps = target - here
    if (steps === 0) return
    const stay = () => write(() => travel(-steps))
    if (steps < 0 && listener.refusesBack()) return stay()
    // Below the first page there is nothing of ours: the person leaves the app.
    if (target < 0) return window.history.back()
    if (await listener.moved(steps, currentAddress())) here = target
    else stay()
  })
}
