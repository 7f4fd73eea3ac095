/**
 * Keeps the browser's history in step with the page stack: one entry for each page, its address behind the "#". Every
 * entry knows the pages below its own, so that a reload loses none of them.
 *
 * A move in the browser takes effect later, so moves are written one after another; the stack never waits.
 */
interface Place {
  /** Addresses, the entry's own last. The entry below the first page has none. */
  stack: string[]
}
interface Listener {
  /** Whether the page on top keeps the person from going back. */
  refusesBack(): boolean
  /**
   * The person moved by the browser's buttons: down by so many pages, or up to those at the addresses. Answers the move,
   * or nothing when it can't be made; the browser then goes back to where it was.
   */
  follow(steps: number, above: string[]): Promise<(() => void) | undefined>
}

const LONGEST_MOVE = 2000
const LONGEST_LEAVING = 30_000
let here: string[] = []
let writing: Promise<void> = Promise.resolve()
let arrived = (): void => {}

const write = (move: () => void | Promise<void>): void => {
  writing = writing.then(move)
}
const placeOf = (stack: string[]): [Place, string, string] => [{ stack }, '', `#/${stack.at(-1)}`]

export const currentAddress = (): string => location.hash.replace(/^#\/?/, '')
export const remembered = (): string[] => (window.history.state as Place | null)?.stack ?? []

export function begin(stack: string[]): void {
  if (!remembered().length) {
    // An entry below the first page, so that its "back" can be handled too. Whoever returns by it finds the app, not a
    // link that may have brought somebody in.
    window.history.replaceState({ stack: [] } satisfies Place, '', '#/')
    window.history.pushState(...placeOf(stack))
  } else {
    window.history.replaceState(...placeOf(stack))
  }
  here = stack
}

export function push(address: string): void {
  const stack = (here = [...here, address])
  write(() => window.history.pushState(...placeOf(stack)))
}

export function replace(address: string): void {
  const stack = (here = [...here.slice(0, -1), address])
  write(() => window.history.replaceState(...placeOf(stack)))
}

export function restart(address: string): void {
  back(here.length - 1)
  replace(address)
}

export function back(steps: number): void {
  const stack = (here = here.slice(0, here.length - steps))
  write(() => travelTo(stack))
}

async function travelTo(stack: string[]): Promise<void> {
  const steps = stack.length - remembered().length
  if (steps) await travel(steps)
  if (remembered().length !== stack.length) buildAnew(stack)
}

/**
 * A web page inside the app leaves entries of its own, which the browser's steps count, too, and pass without a word. Its
 * list of entries has ours only, and whoever asks for one of them twice doesn't go twice as far.
 */
async function travel(steps: number): Promise<void> {
  const { navigation } = window as Partial<Window>
  if (!navigation) return go(steps)
  const entry = navigation.entries()[navigation.currentEntry!.index + steps]
  if (entry) await navigation.traverseTo(entry.key).finished?.catch(() => {})
}

/**
 * Browsers keep some fifty entries: those of a long visit elsewhere have pushed ours out. Those without a list of entries
 * may have stopped at one of a web page; a second step could lead out of the app, when the first was only late.
 */
function buildAnew(stack: string[]): void {
  window.history.replaceState({ stack: [] } satisfies Place, '', '#/')
  for (let length = 1; length <= stack.length; length++) {
    window.history.pushState(...placeOf(stack.slice(0, length)))
  }
}

function go(steps: number): Promise<void> {
  return new Promise((resolve) => {
    arrived = resolve
    setTimeout(resolve, LONGEST_MOVE)
    window.history.go(steps)
  })
}

/** On a slow line another site takes its time. That it is on its way shows at once: nobody is fetched back meanwhile. */
function leave(): Promise<void> {
  return new Promise((resolve) => {
    arrived = resolve
    let patience = setTimeout(resolve, LONGEST_MOVE)
    const waitLonger = () => {
      clearTimeout(patience)
      patience = setTimeout(resolve, LONGEST_LEAVING)
    }
    window.addEventListener('beforeunload', waitLonger, { once: true })
    // The browser may have kept the app for whoever returns.
    window.addEventListener('pageshow', () => resolve(), { once: true })
    window.history.go(-1)
  })
}

export function listen(listener: Listener): void {
  window.addEventListener('popstate', () => {
    arrived()
    write(() => follow(listener))
  })
}

async function follow(listener: Listener): Promise<void> {
  const stack = here
  const { length } = stack
  const place = window.history.state as Place | null
  // An address typed by hand or a plain link: a page on top of the others.
  const target = place?.stack ?? [...here, currentAddress()]
  if (!place) window.history.replaceState({ stack: target } satisfies Place, '')
  const steps = target.length - length
  // A move of our own, or one of a web page inside the app.
  if (steps === 0) return
  if (steps < 0 && listener.refusesBack()) return travelTo(stack)
  if (!target.length) {
    // The person leaves the app. Where nothing lies before it, there it stays.
    await leave()
    return travelTo(stack)
  }
  // What lies ahead may be left of a stack that is gone.
  if (steps > 0 && here.some((address, index) => address !== target[index])) return travelTo(stack)
  const above = target.slice(length)
  const move = await listener.follow(steps, above)
  if (!move) return travelTo(stack)
  here = steps < 0 ? here.slice(0, steps) : [...here, ...above]
  move()
}
