/*
 * Checks the scrambling of texts, the choice of the key and the signature over address and body.
 * Expected values are written out or hashed with Node's own md5, independently of the code under
 * test. Cookies, clock and random numbers are replaced, because keys and marks depend on them.
 */
import { createHash } from 'node:crypto'
import { protocol } from '@env/index'
import { afterEach, expect, test, vi } from 'vitest'
import { setClock } from '@/platform/clock'
import { dealwithRequestContent, getCmSign, getEncryKey } from './remote-signatures'
import { cm, doReplace } from './signatures'

const md5 = (text: string) => createHash('md5').update(text).digest('hex')
const setToken = (cookie: string) => vi.stubGlobal('document', { cookie })
afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
  setClock()
})

test.each([
  // The letters stand in their order already, so the columns stay where they are.
  ['123456', 'abcdef', '123456@6'],
  ['1234567', 'abcdef', '172#3#4#5#6#@7'],
  // Each column takes the place of its neighbour, twice.
  ['123456', 'bcdefa', '345612@6'],
  // Of two equal letters both count with the last place.
  ['123456', 'aabcde', '223456@6'],
])('%s under %s', (text, key, scrambled) => {
  expect(doReplace(text, key)).toBe(scrambled)
})

test('a lot of few digits is filled up on the right', async () => {
  // The random number yields the single digit 7, which becomes 700000.
  vi.spyOn(Math, 'random').mockReturnValue(0.000007)
  setClock(1_700_000_000_000)
  const mark = doReplace('700000,1700000000000', protocol.signKeyWord)
  expect(await cm.sign()).toBe(`${md5(mark)}-${mark}`)
  setToken('kvx_token=cabbagef')
  // The repeated b and a of the token are skipped, which leaves cabgef as key.
  expect(getCmSign()).toBe(doReplace('700000,1700000000000', 'cabgef'))
})

// Five different characters are too few for a key, so the built-in word steps in.
test.each([
  ['kvxDataContext.tokenId=aabbccddeeff; kvx_token=123456', 'abcdef'],
  ['kvx_token=112233445566', '123456'],
  ['kvx_token=12345', protocol.signKeyWord],
  ['', protocol.signKeyWord],
])('cookies "%s" give the key %s', (cookie, key) => {
  setToken(cookie)
  expect(getEncryKey()).toBe(key)
})

test('the query is signed with the body, behind the token', async () => {
  setToken('kvx_token=abcdef')
  const long = 'x'.repeat(10_001)
  const values = { b: '100%25', empty: '', long, none: null }

  // Fields are signed in the order of their names, and only the first 5000 characters are hashed.
  // The query value is decoded before it is scrambled, flag has no = and drops out, and the text
  // of 10001 characters stays unscrambled.
  expect(await dealwithRequestContent('/a?c=%E4%B8%AD&flag', 'post', values, true)).toEqual({
    AZ: md5(`POSTabcdefb=100%25@6&c=中#####@1&empty=&long=${long}`.slice(0, 5000)),
    RequestURI: `/a?c=${encodeURIComponent('中#####@1')}`,
    encryptedParam: { ...values, b: '100%25@6' },
  })
  setToken('kvxDataContext.tokenId=123456; kvx_token=abcdef')
  expect(await dealwithRequestContent('/a', 'get', {}, true)).toEqual({
    AZ: md5('GETabcdef'),
    RequestURI: '/a',
    encryptedParam: {},
  })
})
