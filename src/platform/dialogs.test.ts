/*
 * Checks what the shared dialogState shows, and how questions are answered, as toasts, indicators,
 * modals and previews come and go. Time is faked, so durations pass only when a test advances
 * them. The state outlives a single test, which is why toast and indicator are cleared after each
 * one.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import {
  actionSheet,
  dialogState,
  dismissDialog,
  endQuestionsOf,
  hideLoading,
  hideToast,
  loadingWhile,
  modal,
  previewImages,
  showLoading,
  toast,
} from './dialogs'
import type { Page } from './navigation'
import { runAs } from './page-at-work'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  hideToast()
  hideLoading()
})

/**
 * Titles of toast and indicator, in that order; undefined where nothing is shown.
 */
const seen = () => [dialogState.toast?.title, dialogState.loading?.title]

it('toast and indicator share one place, but an indicator stays as long as somebody waits', async () => {
  const fail = (): never => {
    throw new Error('lost')
  }
  // Waits for the given time under an indicator and then runs end, which may throw. The catch
  // keeps that failure from surfacing as an unhandled rejection.
  const work = (title: string, time: number, end = () => {}) =>
    loadingWhile({ title }, new Promise<void>((resolve) => setTimeout(resolve, time)).then(end)).catch(
      () => {},
    )
  // Each step is an action, then the toast and the indicator expected after it. hideLoading takes
  // back only what showLoading began: 'short' stays until its work fails at 100 ms, then 'long'
  // shows again until 200 ms.
  const steps: [() => unknown, string?, string?][] = [
    [() => showLoading({ title: 'loading' }), undefined, 'loading'],
    [() => toast({ title: 'first' }), 'first'],
    [() => toast({ title: 'second', duration: 3000 }), 'second'],
    [() => vi.advanceTimersByTime(1500), 'second'],
    [() => showLoading({ title: 'loading' }), undefined, 'loading'],
    [() => [work('long', 200), work('short', 100, fail)], undefined, 'short'],
    [() => hideLoading(), undefined, 'short'],
    [() => vi.advanceTimersByTime(100), undefined, 'long'],
    [() => toast({ title: 'third' }), 'third', 'long'],
    [() => vi.advanceTimersByTime(100), 'third'],
    [() => vi.advanceTimersByTime(1650)],
  ]
  for (const [step, message, indicator] of steps) {
    step()
    // Moves no time, but lets promise callbacks run, so that finished work has taken its indicator
    // away before the comparison.
    await vi.advanceTimersByTimeAsync(0)
    expect(seen(), String(step)).toEqual([message, indicator])
  }
})

const confirmed = { confirm: true, cancel: false }
const cancelled = { confirm: false, cancel: true }
const isDismissed = true

it.each<[string, () => Promise<unknown>, unknown]>([
  ['a question is answered with no', () => modal({ title: 'Delete?' }), { ...cancelled, isDismissed }],
  [
    'an alert has been read',
    () => modal({ title: 'Done', showCancel: false }),
    { ...confirmed, isDismissed },
  ],
  ['a menu is given up', () => actionSheet({ itemList: ['Album'] }), -1],
])('the back button closes it: %s', async (_, open, expected) => {
  const answer = open()
  expect(dismissDialog()).toBe(true)
  expect(await answer).toEqual(expected)
  // The first call reports that it closed something; now nothing is left to close.
  expect(dismissDialog()).toBe(false)
})

it('what opened first is answered first; some questions wait for a button', async () => {
  previewImages({ images: ['a.png'] })
  const forced = modal({ title: 'Update', mustChoose: true })
  const alert = modal({ title: 'Read', showCancel: false })
  // Neither call changes anything: the forced question is in front, and what waits behind it isn't
  // closed in its place.
  dismissDialog()
  dismissDialog()
  expect(dialogState.modals.map(({ options }) => options.title)).toEqual(['Update', 'Read'])
  dialogState.modals[0]!.settle(confirmed)
  expect(await forced).toEqual(confirmed)

  dismissDialog()
  expect(await alert).toEqual({ ...confirmed, isDismissed })
  expect(dialogState.preview).toBeDefined()
  // The preview was opened before the modals, yet it goes only when none of them is left.
  dismissDialog()
  expect(dialogState.preview).toBeUndefined()
})

it('a question ends with its page, as cancelled, and nobody waits for its work; what must be read or answered stays', async () => {
  const page = { id: 7 } as Page
  toast({ title: 'Saved' })
  // Opened in the name of the page, so that endQuestionsOf can find them by its id.
  const [question, menu] = runAs(page, () => [
    modal({ title: 'Delete?' }),
    actionSheet({ itemList: ['Album'] }),
    modal({ title: 'Read', showCancel: false }),
    modal({ title: 'Update', mustChoose: true }),
  ])
  // Opening the dialogs has removed the toast.
  expect(dialogState.toast).toBeUndefined()
  // Never settles, so an indicator can't disappear because its work is done.
  const work = new Promise<void>(() => {})
  void loadingWhile({ title: 'of another page' }, work)
  void runAs(page, () => loadingWhile({ title: 'checking' }, work))
  expect(dialogState.loading?.title).toBe('checking')
  endQuestionsOf(7)
  page.isClosed = true
  // Work begun for a page that is already closed shows no indicator; the one begun outside this
  // page stays.
  void runAs(page, () => loadingWhile({ title: 'checking on' }, work))
  expect(dialogState.loading?.title).toBe('of another page')
  expect(await question).toEqual({ ...cancelled, isDismissed })
  expect(await menu).toBe(-1)
  expect(dialogState.modals.map(({ options }) => options.title)).toEqual(['Read', 'Update'])
})
