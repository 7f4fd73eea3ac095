/*
 * Checks how written addresses become routes: `resolve` reads them from the place of their opener,
 * and `outsideAddress` lets through only what ends up below `src/`. Each target of `resolve` must
 * also survive being read again from its own address.
 */
import { expect, it } from 'vitest'
import { outsideAddress, resolve } from './routes'

const LIST = 'src/pages/package-train/order-list/order-list'
const LOGIN = 'src/pages/package-login/login'
/**
 * Lies one folder less deep than LIST: from here `../../package-common` leads to
 * `src/package-common`, and `resolve` has to put `pages/` in between.
 */
const CHOICE = 'src/components/expense-select/expense-select'
/**
 * The bare `%` makes `decodeURIComponent` throw, so `decode` keeps this text as it came.
 */
const json = '{"reason":"5% off","city":"北京"}'

// Only the first `?` and the first `=` of a pair divide: `z=a=b?` gives `a=b?`.
it.each<[url: string, opener: string, route: string, query?: Record<string, string>]>([
  ['/src/pages/package-my/about/about', LIST, 'src/pages/package-my/about/about'],
  ['src/pages/package-my/about/about', LIST, 'src/pages/package-my/about/about'],
  ['../history/history', LIST, 'src/pages/package-train/history/history'],
  ['history/history', LIST, 'src/pages/package-train/order-list/history/history'],
  ['./policy/policy', LOGIN, 'src/pages/package-login/policy/policy'],
  ['../package-main/index/index', LOGIN, 'src/pages/package-main/index/index'],
  ['../../package-common/city/city', LIST, 'src/pages/package-common/city/city'],
  ['../../package-common/city/city', CHOICE, 'src/pages/package-common/city/city'],
  ['../trip-type/trip-type', CHOICE, 'src/components/trip-type/trip-type'],
  ['/src/a/a?x=1&y&z=a=b?', LIST, 'src/a/a', { x: '1', y: '', z: 'a=b?' }],
  ['/src/a/a?params=%7B%22a%22%3A%2250%25%22%7D', LIST, 'src/a/a', { params: '{"a":"50%"}' }],
  ['/src/a/a?%E5%9F%8E%E5%B8%82=1', LIST, 'src/a/a', { 城市: '1' }],
  [`/src/a/a?params=${json}`, LIST, 'src/a/a', { params: json }],
])('%s opened by %s', (url, opener, route, query = {}) => {
  const target = resolve(url, opener)
  expect(target).toMatchObject({ route, query })
  // A reload reads the same from the browser's address, which escapes all but these.
  expect(target.address).toMatch(/^[\w./?&=%~!*'()-]+$/)
  // Needs no opener, because an address that begins with `src/` counts as absolute.
  expect(resolve(target.address)).toEqual(target)
})

// The foreign link contains a route of ours, but its own begins with `https:`, and the pattern
// holds from the first sign on.
it.each([
  ['src/pages/package-my/about/about?id=1', '/src/pages/package-my/about/about?id=1'],
  [' /src/pages/package-my/../package-main/index/index-travel', '/src/pages/package-main/index/index-travel'],
  ['javascript:alert(1)', undefined],
  ['https://example.com/src/pages/package-my/about/about', undefined],
  ['', undefined],
])('an address from outside opens pages of the app and nothing else: %s', (url, expected) => {
  expect(outsideAddress(url)).toBe(expected)
})
