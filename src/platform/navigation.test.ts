/*
 * Drives the page stack through taps, returns, reloads and changes of person, with the browser
 * history and the page packages replaced by small fakes. `beforeEach` starts the app anew at
 * `home`. Nothing is rendered here, so a test calls `load` itself where it needs show handlers,
 * which run on loaded pages alone. `runAs` makes a move on behalf of a given page; without it the
 * move counts as the top page's. The stack, the waiting pages and the installed openings live in
 * their modules and outlast a test.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { dialogState, modal } from './dialogs'
import { emitTo, on } from './events'
import {
  load,
  openerOfPage,
  pageNav,
  pageStack,
  setOpenings,
  stack,
  start,
  topPage,
  whileInFront,
} from './navigation'
import { runAs } from './page-at-work'
import type { Address } from './routes'

/** The browser, as the page stack talks to it. */
const browser = vi.hoisted(() => ({
  remembered: [] as string[],
  // One test replaces it to cut the line. `resetAllMocks` doesn't restore a plain function, so
  // that test has to leave it answering true.
  hasLine: (): boolean => true,
  listener: {} as {
    refusesBack(): boolean
    follow(steps: number, above: string[]): Promise<(() => void) | undefined>
  },
}))
// The moves do nothing: what is remembered changes when a test sets it, not when the stack moves.
vi.mock('./history', () => ({
  push() {},
  replace() {},
  restart() {},
  back() {},
  begin() {},
  listen: (listener: typeof browser.listener) => (browser.listener = listener),
  currentAddress: () => browser.remembered.at(-1) ?? '',
  remembered: () => browser.remembered,
}))
// A package loads a record of routes, and a route loads its component. A package that rejects ends
// in `failed`, a route that the record lacks in `missing`.
vi.mock('virtual:pages', () => {
  const page = (name: string, pause = 0) => [
    `src/pages/package-a/${name}`,
    async () => {
      // Long enough for a later move to win while the page is on its way.
      if (pause) await new Promise((resolve) => setTimeout(resolve, pause))
      return {}
    },
  ]
  // A plain record inherits `constructor`, so a lookup that didn't ask for own keys would find a
  // page of that name.
  const pages = Object.fromEntries([
    page('home'),
    page('form'),
    page('list'),
    page('choice'),
    page('slow', 20),
  ])
  const lost = async () => {
    throw new Error('no line')
  }
  return {
    packages: {
      'package-a': async () => (browser.hasLine() ? pages : lost()),
      'package-lost': lost,
      // Routes that name no package are looked up here.
      components: async () => pages,
    },
  }
})

/** Pages that only this test has. */
const at = (name: string) => `/src/pages/package-a/${name}` as Address
const notices = { missing: vi.fn(), failed: vi.fn(), broken: vi.fn() }
const names = () => pageStack().map(({ route }) => route.split('/').at(-1))

/**
 * Starts as after a reload: the last name is the address that opens, those before it lie below
 * without a component. Without names the address is empty and `home` opens. Emptying the stack
 * directly runs no unload handlers and leaves `waiting` as it is.
 */
async function begin(...remembered: string[]): Promise<void> {
  stack.length = 0
  browser.remembered = remembered.map((name) => at(name).slice(1))
  await start(at('home'))
  for (const page of stack) if (page.component) load(page, () => {})
}

beforeEach(async () => {
  vi.resetAllMocks()
  setOpenings(notices)
  await begin()
})

it('the app opens where the person has gone while its first page was on its way', async () => {
  stack.length = 0
  browser.remembered = [at('slow').slice(1)]
  const starting = start(at('home'))
  // `start` has read the old address before its first await. Once `slow` is there it compares the
  // two, drops that page and begins again.
  browser.remembered = [at('list').slice(1)]
  await starting
  expect(names()).toEqual(['list'])
})

it('parameters are live, and what a page hands back joins them', async () => {
  const setDate = (): string => 'set'
  const shown: unknown[] = []
  await pageNav.navigateTo({ url: at('form'), params: { fastBook: { setDate }, kind: 1 } })
  expect(pageNav.getParams('fastBook').setDate()).toBe('set')
  // The copy keeps what was there at that moment; the record itself changes later.
  topPage()!.hooks.show.push(() => shown.push({ ...pageNav.getParams() }))
  load(topPage()!, () => {})

  await pageNav.navigateTo({ url: 'choice' as Address })
  expect(pageNav.getParams()).toEqual({})
  let isBack: unknown
  // The parameters are merged before the show handlers run, so `kind` turns from 1 to 2 and
  // `fastBook` stays. `success` comes last, as the page that shows then.
  await pageNav.navigateBack({ params: { kind: 2, chosen: 'A' }, success: () => (isBack = names().at(-1)) })
  expect(isBack).toBe('form')
  expect(shown.at(-1)).toMatchObject({ kind: 2, chosen: 'A', fastBook: { setDate } })
  delete pageNav.getParams().chosen
  expect(pageNav.getParams('chosen')).toBeUndefined()
})

it('what is asked with the tap leaves before the page is built, which takes the answer once', async () => {
  let heightWhenLeaving = 0
  let questions = 0
  const ask = async () => {
    questions++
    // The question takes many small steps to leave. Were the page built without waiting for a new
    // task, the height would be 2 here.
    for (let step = 0; step < 50; step++) await undefined
    heightWhenLeaving = stack.length
    return 'the record'
  }
  const tap = () => pageNav.navigateTo({ url: at('form'), ask })
  // The second tap finds the first one's promise under the same address. Its opening is the newer
  // one, so the first page is dropped.
  await Promise.all([tap(), tap()])
  expect([questions, heightWhenLeaving, names()]).toEqual([1, 1, ['home', 'form']])
  expect(await pageNav.takeAnswer()).toBe('the record')
  expect(pageNav.takeAnswer()).toBeUndefined()
})

it.each<[string, () => unknown, string[], notice?: 'missing' | 'failed']>([
  ['the page that was tapped last opens', () => [open('slow'), open('list')], ['home', 'form', 'list']],
  ['whoever goes back meanwhile stays there', () => [open('slow'), pageNav.navigateBack()], ['home']],
  ['a page that does not exist', () => open('none'), ['home', 'form'], 'missing'],
  ['a name that every record has', () => open('/constructor'), ['home', 'form'], 'missing'],
  ['a page that can not be fetched', () => open('../package-lost/a'), ['home', 'form'], 'failed'],
  ['one page takes the place of another', () => pageNav.redirectTo({ url: at('list') }), ['home', 'list']],
  ['all pages give way', () => pageNav.reLaunch({ url: at('list') }), ['list']],
  ['back as far as there are pages', () => pageNav.navigateBack({ delta: 5 }), ['home']],
])('%s', async (_, move, expected, notice) => {
  await open('form')
  await move()
  // Two rows return an array, whose promises `await` doesn't wait for. 30 ms outlast the 20 of
  // `slow`.
  await new Promise((resolve) => setTimeout(resolve, 30))
  expect(names()).toEqual(expected)
  expect(notices.missing).toHaveBeenCalledTimes(notice === 'missing' ? 1 : 0)
  expect(notices.failed).toHaveBeenCalledTimes(notice === 'failed' ? 1 : 0)
})
const open = (url: string): Promise<void> => pageNav.navigateTo({ url: url as Address })

it('a page that was to close while another covers it goes when the person returns', async () => {
  await open('form')
  const form = topPage()
  await open('list')
  // `form` is covered, so the wish is kept in its `leave`, which runs when `list` closes.
  await runAs(form, pageNav.navigateBack)
  expect(names()).toEqual(['home', 'form', 'list'])
  await pageNav.navigateBack()
  expect(names()).toEqual(['home'])
  await runAs(form, pageNav.navigateBack)
  expect(names()).toEqual(['home'])
})

it('a page that was to give way while another covers it does so when the person returns', async () => {
  const home = topPage()
  await open('list')
  await runAs(home, () => pageNav.redirectTo({ url: 'form' as Address }))
  expect(names()).toEqual(['home', 'list'])
  await pageNav.navigateBack()
  // The postponed move fetches its page first, and `navigateBack` doesn't wait for that.
  await vi.waitFor(() => expect(names()).toEqual(['form']))
})

it('a page hears what has changed meanwhile when the person returns, and not while another covers it', async () => {
  const day = ref('2026-12-31')
  const seen = runAs(topPage(), () => whileInFront(() => day.value))
  // This read gives the computed value something to keep. Without it there would be no earlier
  // value, and the covered page would read the new day.
  expect(seen.value).toBe('2026-12-31')
  await open('list')
  day.value = '2027-01-01'
  expect(seen.value).toBe('2026-12-31')
  await pageNav.navigateBack()
  expect(seen.value).toBe('2027-01-01')
})

it('a page that has been left takes no other one away', async () => {
  await open('form')
  const form = topPage()
  await pageNav.navigateBack()
  // `form` is neither on the stack nor waiting, so the call ends before a page is built.
  await runAs(form, () => pageNav.redirectTo({ url: at('list') }))
  expect(names()).toEqual(['home'])
})

it('what somebody was writing waits for him or her, and its questions wait, too', async () => {
  const is = { in: 'Lan' }
  const ownerless = vi.fn()
  setOpenings({ ...notices, owner: () => is.in, ownerless })
  const write = async () => {
    await pageNav.reLaunch({ url: at('home') })
    await open('form')
    topPage()!.hooks.unsaved.push(() => true)
    return topPage()
  }
  // A link leads to the login: whoever goes back from there has to be in.
  await write()
  await open('list')
  is.in = ''
  await pageNav.navigateBack()
  expect(ownerless).toHaveBeenCalledOnce()
  await pageNav.reLaunch({ url: at('list'), keepsUnsaved: true })
  // At the login the service breaks off, too.
  await pageNav.reLaunch({ url: at('choice'), keepsUnsaved: true })
  // Nobody is in, and the waiting pages belong to Lan. The second relaunch has carried them over
  // instead of ending them.
  expect([pageNav.resume(), names()]).toEqual([false, ['choice']])
  is.in = 'Lan'
  expect([pageNav.resume(), names()]).toEqual([true, ['home', 'form']])

  const form = topPage()
  await pageNav.reLaunch({ url: at('list'), keepsUnsaved: true })
  // The form is waiting, so its question is held back until `resume` brings the form to the screen
  // again.
  const question = runAs(form, () => modal({ title: 'Send?' }))
  expect(dialogState.modals).toEqual([])
  expect(pageNav.resume()).toBe(true)
  dialogState.modals[0]!.settle({ confirm: true, cancel: false })
  expect(await question).toMatchObject({ confirm: true })

  await open('list')
  is.in = 'Wang'
  // The unsaved form still lies below `list`, but its owner is Lan, so Wang gets nothing back and
  // the stack stays.
  expect(pageNav.resume()).toBe(false)
  await pageNav.reLaunch({ url: at('home') })
  expect([form!.isClosed, names()]).toEqual([true, ['home']])
  // `setOpenings` merges, and `beforeEach` gives no owner: without this line later tests would go
  // on with Wang.
  setOpenings({ owner: () => '' })
})

it('a page opens nothing more once another covers it: the person has gone on', async () => {
  await open('form')
  const form = topPage()
  // Both leave while `form` is on top, so neither is refused. `list` arrives first but is no
  // longer the latest opening, and `slow` wins.
  await Promise.all([open('list'), runAs(form, () => open('slow'))])
  await runAs(form, () => open('choice'))
  expect(names()).toEqual(['home', 'form', 'slow'])
  await pageNav.navigateBack()
  await runAs(form, () => open('choice'))
  expect(names()).toEqual(['home', 'form', 'choice'])
})

it('a choice answers the form that asked, also when another page takes over', async () => {
  const heard: string[] = []
  for (const form of ['first', 'second']) {
    await open('form')
    on('chosen', () => heard.push(`${form} ${pageNav.getParams('kind')}`))
    // Gives 5 to the first form and 6 to the second. The listener runs as the page that registered
    // it, so `second 6` shows whose parameters it read.
    pageNav.getParams().kind = form.length
  }
  await open('list')
  // The new page inherits the opener of the one it replaces, here the second form.
  await pageNav.redirectTo({ url: at('choice') })
  emitTo(openerOfPage(), 'chosen', 'A')
  expect(heard).toEqual(['second 6'])
})

it('after a reload the pages below are known, and open again with what they are handed', async () => {
  await begin('home', 'form', 'list', 'choice')
  expect(names()).toEqual(['home', 'form', 'list', 'choice'])
  expect(stack.filter(({ component }) => component)).toHaveLength(1)
  const success = vi.fn()
  // From four pages, two steps lead to index 1. Its component is fetched before the pages above
  // close.
  await pageNav.navigateBack({ delta: 2, params: { chosen: 'A' }, success })
  expect(names()).toEqual(['home', 'form'])
  expect(topPage()!.component).toBeDefined()
  expect(pageNav.getParams('chosen')).toBe('A')
  expect(success).toHaveBeenCalledOnce()
})

it("the browser's buttons move the stack, unless the page or its latest popup refuses", async () => {
  const { refusesBack, follow } = browser.listener
  await open('form')
  let isPopupOpen = true
  const page = vi.fn(() => false)
  const popup = (): boolean => {
    const wasOpen = isPopupOpen
    isPopupOpen = false
    return wasOpen
  }
  topPage()!.hooks.backPress.push(page, popup)
  expect(refusesBack()).toBe(true)
  expect(page).not.toHaveBeenCalled()
  // The popup has closed itself on the first call, so now the page is asked, too, and lets go.
  expect(refusesBack()).toBe(false)

  ;(await follow(-1, []))!()
  expect(names()).toEqual(['home'])
  const question = runAs(topPage(), () => modal({ title: 'Leave?' }))
  ;(await follow(2, [at('form'), at('list')]))!()
  // Both pages join the stack, though only the upper one has been fetched. `form` is fetched when
  // somebody returns to it.
  expect(names()).toEqual(['home', 'form', 'list'])
  expect(await question).toMatchObject({ confirm: false })
  expect(await follow(1, [at('none')])).toBeUndefined()
})

it('whatever the address says, a page opens; without a line the person tries again', async () => {
  await begin('none')
  expect(names()).toEqual(['home'])

  let isBack = false
  browser.hasLine = () => isBack
  // `start` waits for this promise and then tries the same addresses again, now with a line.
  setOpenings({ ...notices, failed: async () => (isBack = true) })
  await begin('list')
  expect(names()).toEqual(['list'])
})

it('a page that needs its opener is gone after a reload, whichever way one comes to it', async () => {
  const opened: string[] = []
  const settle = async () => {
    // Leaving and fetching the next page take several tasks, and a page that arrives has to be
    // loaded in turn.
    for (let step = 0; step < 3; step++) {
      await new Promise((resolve) => setTimeout(resolve))
      for (const page of stack) if (page.component && !page.isLoaded) load(page, () => {})
    }
    return names()
  }
  await pageNav.navigateTo({ url: at('form') })
  await pageNav.navigateTo({ url: at('list') })
  await pageNav.redirectTo({ url: at('choice'), needsOpener: true })
  // The address now carries the mark, while the page's `query` was read before it was added. So
  // the page stays now and leaves after a reload.
  opened.push(topPage()!.address.split('/').at(-1)!)
  expect(await settle()).toEqual(['home', 'form', 'choice'])

  await begin('home', 'form', opened[0]!)
  expect(await settle()).toEqual(['home', 'form'])
  // With nothing below to go back to, `home` takes its place.
  await begin(opened[0]!)
  expect(await settle()).toEqual(['home'])
})
