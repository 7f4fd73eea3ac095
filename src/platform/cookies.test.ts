/*
 * Checks the string that setCookie assigns, under https and under http, with plain objects in
 * place of the browser's globals.
 */
import { expect, test, vi } from 'vitest'
import { setCookie } from './cookies'

test.each([
  ['https:', true],
  ['http:', false],
])('a cookie that was set over %s stays off unsafe lines: %s', (protocol, isSecure) => {
  // A plain object keeps the assigned string whole; a real document would give back only name and
  // value.
  const document = { cookie: '' }
  vi.stubGlobal('document', document)
  vi.stubGlobal('location', { protocol })
  setCookie('token', 'a;b', 1000)
  vi.unstubAllGlobals()
  expect(document.cookie).toMatch(/^token=a%3Bb; /)
  expect(/; secure(;|$)/.test(document.cookie)).toBe(isSecure)
})
