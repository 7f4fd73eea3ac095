/*
 * Sends values through doPost and doGet to a sandbox and expects them back unchanged under each
 * combination of encryption, answer mode and signing. Both ends must be set up before a call: the
 * sandbox is told its mode over fetch, while the client follows servicesConfig and globalData,
 * which are changed in place.
 */
import { expect, test } from 'vitest'
import { globalData } from '@/global-data'
import { useSandbox } from '../../tests/app-at-sandbox'
import { doGet, doPost, installRequestReactions, servicesConfig } from '.'

/** The sandbox checks headers, signatures and bodies by code of its own: what it echoes, it has understood. */
const said = {
  reason: '出差 "上海" \\n 100%25 %E4 ~~~???>>> 😀',
  id: '00123456789012345678',
  list: [1, null],
}
const echo = {
  visitors: { '/travel/test/echo': (body: never) => body, 'GET /travel/test/said': () => said },
}
useSandbox({ areas: [echo] })

test.each([
  { encryptionType: 'base64', answerMode: '1' },
  { encryptionType: 'sm2', answerMode: '3' },
  { encryptionType: 'sm4', answerMode: '4' },
  { encryptionType: 'base64P', answerMode: '5' },
  // There is no such mode for a whole body.
  { encryptionType: 'rsa', answerMode: '1' },
  { isOpenEncryption: false, answerMode: '2' },
  { encryptionType: 'base64', answerMode: '2', signing: true },
  { isOpenEncryption: false, answerMode: '1', signing: true },
])('$encryptionType, answered in mode $answerMode, signed: $signing', async (given) => {
  // A case names only what differs: without other word, bodies are encrypted in base64 and not
  // signed.
  const { encryptionType = 'base64', isOpenEncryption = true, answerMode, signing = false } = given
  await fetch(servicesConfig.servicesUrl.replace('/travel', '/sandbox/protocol'), {
    method: 'POST',
    body: JSON.stringify({ answerMode, signing }),
  })
  Object.assign(servicesConfig, { encryptionType, isOpenEncryption })
  Object.assign(globalData, { _kvx_service_state: signing })

  const answers = [
    await doPost('/travel/test/echo', JSON.stringify(said)),
    // Too long for the scrambled form of a signed body.
    await doPost('/travel/test/echo', [said.reason.repeat(1000)]),
    await doPost('/travel/test/echo', '12345678901234567890'),
    await doPost('/travel/test/echo', ''),
    await doGet('/travel/test/said'),
  ]

  // Equality catches silent conversions: the twenty digits would lose their end as a number,
  // 100%25 would shrink to 100% if decoded once too often, and an empty body must stay an empty
  // text.
  expect(answers).toEqual([said, [said.reason.repeat(1000)], '12345678901234567890', '', said])
})

test('what went out before the platform asked for signatures goes out again with them', async () => {
  await fetch(servicesConfig.servicesUrl.replace('/travel', '/sandbox/protocol'), {
    method: 'POST',
    body: JSON.stringify({ signing: true }),
  })
  // The sandbox now insists on signatures while the client doesn't sign yet, so the first attempt
  // is bound to be refused.
  Object.assign(globalData, { _kvx_service_state: false })
  // The reaction only sets the flag. The client itself must send the same body again, now signed.
  installRequestReactions({
    askForSecurity: async () => void Object.assign(globalData, { _kvx_service_state: true }),
  })
  expect(await doPost('/travel/test/echo', said)).toEqual(said)
})
