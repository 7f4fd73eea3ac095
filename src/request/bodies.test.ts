/*
 * Pins down how bodies are sealed and opened. `encryptData` and `decodeData` go by the header
 * "JTENTT", `reqDealWith` and `resDealWith` by the type in `servicesConfig`, and most expected
 * texts are built from the same marker and samples. What the app seals by the configured type is
 * opened with the sandbox's ciphers, so that a mistake made alike in both directions still shows.
 * Tests write to the shared `servicesConfig`, and the hook after each one puts it back.
 */
import { generateKeyPairSync, publicEncrypt, constants } from 'node:crypto'
import { protocol } from '@env/index'
import { afterEach, describe, expect, test, vi } from 'vitest'
import { md5, servicesConfig } from '.'
import { fromBase64, rsaDecryptLong, sm2Decrypt } from '../../sandbox/protocol/ciphers.ts'
import { decodeData, encryptData, insertAtRandom, reqDealWith, resDealWith } from './bodies'

const marker = servicesConfig.nonceStr
/** Encrypted by another implementation for the key that the app holds. */
const SM2_ANSWER =
  'b1ed8d0237f4e1734cd85e00ea1a00b09bc6f6027f1aefc5c0f413b61b3fe65c46e3a3ec9b1f5a08d72f1c8f6e5b98990d5a2c2dd3bac2b6e3c9c3cf536b2925e4fee826ab6fc2e33e47d4519af70a9a577a1c418443240a5f5390d2a05c136556fb6e53de237dabace9968aeba55e2aa662445a1aa8f94090d0a47c'
const person = { name: '王小明' }
/**
 * The JSON of `person` in Base64; `twice` is the Base64 of this text. Mode 4 sends `once`, because
 * `sm4Encrypt` returns its text unchanged.
 */
const once = 'eyJuYW1lIjoi546L5bCP5piOIn0='
const twice = 'ZXlKdVlXMWxJam9pNTQ2TDViQ1A1cGlPSW4wPQ=='

/**
 * A copy, not a reference: `Object.assign` could restore nothing from the object that the tests
 * themselves change.
 */
const configured = { ...servicesConfig }
afterEach(() => {
  Object.assign(servicesConfig, configured)
  vi.restoreAllMocks()
})

// Mode 2 and the unknown 9 have no encoder, so the body passes as it is. An empty text and the
// word "null" count as no body and get no marker even in mode 1.
test.each([
  ['1', '{"name":"王小明"}', marker + twice],
  ['2', '{"name":"王小明"}', '{"name":"王小明"}'],
  ['4', '{"name":"王小明"}', marker + once],
  ['9', '{"name":"王小明"}', '{"name":"王小明"}'],
  ['1', '', ''],
  ['1', 'null', 'null'],
])('a request in mode %s: %s', async (JTENTT, body, sent) => {
  expect(await encryptData(body, { JTENTT })).toBe(sent)
})

// Without a header mode 1 applies. Mode 4 must keep the slash that the Base64 modes strip, or its
// text would lose a character. Mode 5 loses both the marker and the marker's Base64. Mode 2 isn't
// even parsed, while an unknown mode is parsed without decoding.
test.each([
  ['without a mode', {}, marker + twice, person],
  ['mode 1 in quotes and escapes', { jtentt: '1' }, `"${marker}${twice}\\r\\n"`, person],
  ['mode 1 of an empty text', { jtentt: '1' }, marker, null],
  ['mode 3', { jtentt: '3' }, marker + SM2_ANSWER, person],
  ['mode 4 with a slash', { jtentt: '4' }, `${marker}Ij8/PyI=`, '???'],
  ['mode 5', { jtentt: '5' }, `ZXlK${marker}dVlXMWxJam9pNTQ2TDViQ1A1cGlPSW4wPQ==${btoa(marker)}`, person],
  ['mode 2', { jtentt: '2' }, twice, twice],
  ['an unknown mode', { jtentt: '9' }, '{"path":"a/b"}', { path: 'a/b' }],
  ['a page', {}, '<html>busy</html>', '<html>busy</html>'],
  ['a value that was read already', {}, person, person],
  ['an id too long for a number', {}, marker + btoa(btoa('12345678901234567890')), '12345678901234567890'],
  ['the words of a refusal', {}, marker + btoa(btoa('not today')), 'not today'],
])('an answer %s', async (_, headers, body, value) => {
  // The refusal is no JSON: `read` logs the failed parse and returns the decoded words.
  vi.spyOn(console, 'log').mockReturnValue()
  expect(await decodeData(body, headers, '/travel/a')).toEqual(value)
})

test('what cannot be read is logged without its query and its text', async () => {
  const log = vi.spyOn(console, 'log').mockReturnValue()
  // Decoding succeeds here and parsing fails. Just the error's name is logged, since the message
  // of a `SyntaxError` may quote the text.
  expect(await decodeData(marker + btoa(btoa('secret')), {}, '/travel/a?token=secret')).toBe('secret')
  expect(log.mock.calls).toEqual([
    ['errorurl:', '/travel/a'],
    ['error:', 'SyntaxError'],
  ])
})

test('the pieces stand in their order, at places of their own', () => {
  const seen = new Set<string>()
  // "ab" has the places 0, 1 and 2, and two different ones are drawn: 0 and 1 give "1a2b", 0 and 2
  // "1ab2", 1 and 2 "a1b2". After 200 rounds a missing one is practically impossible.
  for (let i = 0; i < 200; i++) seen.add(insertAtRandom('ab', ['1', '2']))
  expect([...seen].toSorted()).toEqual(['1a2b', '1ab2', 'a1b2'])
})

describe('by the configured type', () => {
  const keys = generateKeyPairSync('rsa', { modulusLength: 2048 })
  protocol.rsaPrivateKey = keys.privateKey.export({ type: 'pkcs8', format: 'der' }).toString('base64')
  // One block of a 2048-bit key takes at most 245 bytes with this padding. The 440 bytes of `long`
  // make 588 Base64 characters, hence the pieces of 200, 200 and 188 below.
  const rsa = (text: string) =>
    publicEncrypt({ key: keys.publicKey, padding: constants.RSA_PKCS1_PADDING }, Buffer.from(text))
  const long = { list: Array.from({ length: 40 }, (_, index) => `行程${index}`) }
  const longOnce = Buffer.from(JSON.stringify(long)).toString('base64')

  // An empty type means Base64, and the configuration's path is read as Base64 even under "sm2". A
  // quoted "2" loses its quotes and becomes a number; an empty pair of quotes becomes null.
  test.each([
    ['base64', '/travel/a', marker + twice, person],
    ['', '/travel/a', marker + twice, person],
    ['sm2', '/travel/a', marker + SM2_ANSWER, person],
    ['sm2', '/travel/rest/v1/sys/config/get', marker + twice, person],
    [
      'rsa',
      '/travel/a',
      marker +
        Buffer.concat([
          rsa(longOnce.slice(0, 200)),
          rsa(longOnce.slice(200, 400)),
          rsa(longOnce.slice(400)),
        ]).toString('base64'),
      long,
    ],
    ['base64', '/travel/a', marker + btoa(btoa('"2"')), 2],
    ['base64', '/travel/a', marker + btoa(btoa('""')), null],
    ['base64', '/travel/a', '<b>busy</b>', '<b>busy</b>'],
  ])('%s, %s', async (encryptionType, url, body, value) => {
    servicesConfig.encryptionType = encryptionType
    expect(await resDealWith(body, url)).toEqual(value)
  })
})

// For RSA the text itself is encrypted, for SM2 its Base64, so one of them needs a further step to
// open.
test.each([
  ['base64', (text: string) => fromBase64(fromBase64(text))],
  ['rsa', rsaDecryptLong],
  ['any other', (text: string) => fromBase64(sm2Decrypt(text))],
])('a request by the configured type: %s', async (encryptionType, open) => {
  servicesConfig.encryptionType = encryptionType
  // The sentence has 27 bytes, 1350 when repeated: too much for a single RSA block of 2048 bits.
  const text = JSON.stringify({ reason: '去上海参加评审会，'.repeat(50) })
  const sent = await reqDealWith(text)
  expect(sent?.startsWith(marker)).toBe(true)
  expect(open(sent!.slice(marker.length))).toBe(text)
  expect(await reqDealWith('{}')).toBe('{}')
})

// The Chinese row holds only if the text is hashed as UTF-8 bytes.
test.each([
  ['', 'd41d8cd98f00b204e9800998ecf8427e'],
  ['message digest', 'f96b697d7cb7938d525a2f31aaf161d0'],
  ['中文', 'a7bac2239fcdcb3a067903d8077c4a07'],
])('md5 of "%s"', async (text, digest) => {
  expect(await md5(text)).toBe(digest)
})
