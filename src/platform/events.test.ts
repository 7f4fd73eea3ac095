/*
 * Drives the event registry with a tiny page stack: the variable `page` says who is at work, both
 * when a listener is added and when it is called. Handlers write their name, the payload and that
 * page into `heard`, whose order the tests compare.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { dropListenersOf, emit, emitTo, off, on, once, setEventOwners } from './events'

declare global {
  interface AppEvents {
    /** Known to tests only. */
    chosen: string
  }
}

/** The page at work, as the page stack would tell it. */
let page: number | undefined
let heard: string[]
const hear =
  (who: string) =>
  (payload: unknown): unknown =>
    heard.push(`${who}: ${payload} on ${page}`)

beforeEach(() => {
  heard = []
  setEventOwners({
    current: () => page,
    runAs(owner, work) {
      const before = page
      page = owner
      work()
      page = before
    },
  })
  // The loop assigns the shared `page` itself, so each `on` takes the page of its round as owner.
  for (page of [1, 2]) on('chosen', hear('form'))
  // Page 3 owns neither form, so "on 1" in a result proves that `runAs` changed pages.
  page = 3
})
afterEach(() => off('chosen'))

const forms = ['form: A on 1', 'form: A on 2']

it.each<[string, () => void, string[]]>([
  ['every page hears, and works for itself', () => {}, forms],
  ['a page that has gone does not', () => dropListenersOf(1), ['form: A on 2']],
  [
    'once is once',
    () => (once('chosen', hear('bill')), emit('chosen', 'A')),
    [...forms, 'bill: A on 3', ...forms],
  ],
  ['a listener ends when its page says so', () => on('chosen', hear('list'))(), forms],
  ['one handler goes, the others stay', () => (on('chosen', late), off('chosen', late)), forms],
  ['all listeners of a name go', () => off('chosen'), []],
  [
    'nothing is kept for who comes late',
    () => (off('chosen'), emit('chosen', 'B'), on('chosen', late)),
    ['late: A on 3'],
  ],
])('%s', (_, prepare, expected) => {
  prepare()
  emit('chosen', 'A')
  expect(heard).toEqual(expected)
})
/**
 * One lasting function, since `off` finds a handler by identity and `hear` makes a new one at each
 * call.
 */
const late = (payload: unknown): unknown => hear('late')(payload)

it('an answer goes to the page that asked, and to no other form', () => {
  emitTo(2, 'chosen', 'A')
  expect(heard).toEqual(['form: A on 2'])
})

it("one listener's fault keeps nobody else from hearing, and is not lost", () => {
  const report = vi.fn<(throwIt: () => void) => void>()
  // Keeps the rethrowing callback instead of running it; the last expectation runs it to see the
  // error.
  vi.stubGlobal('queueMicrotask', report)
  page = 1
  off('chosen')
  on('chosen', () => {
    throw new Error('broken')
  })
  on('chosen', hear('form'))
  emit('chosen', 'A')
  vi.unstubAllGlobals()
  expect(heard).toEqual(['form: A on 1'])
  expect(report.mock.calls[0]![0]).toThrow('broken')
})
