/*
 * Sends requests that are wrong in one respect each and checks which status answers them: first
 * the proof, signature and mode of a request, then its session, company and user. The last two
 * tests have the sandbox disturb its answers on purpose. Each test starts its own sandbox, so
 * neither sessions nor counted faults carry over.
 */
import { expect, test } from 'vitest'
import { protocol } from '../env/protocol.ts'
import { md5 } from './protocol/ciphers.ts'
import { startSandbox } from './test-client.ts'

/** That all modes and signatures are understood shows in the tests of the app's requests, which run against this. */
const path = '/travel/travelmanagement/getBatchParamSetting'
/**
 * Visitors may ask this for cid 0, so the cases below need no login and a refusal can't come from
 * a missing session.
 */
const question = [{ cid: '0', paramName: 'IS_OPEN_RETURN_ORDER' }]
const longAgo = String(Date.now() - 3_600_000)

// Each row changes headers of a request that would otherwise pass; undefined leaves one out. A
// timeTemp moved by 60 seconds is well within the ten minutes allowed, so it fails only because
// secretKey holds another time. Mode 9 gets 400, as it is refused before the signature is looked
// at. Mode 3 passes the signature, which covers the payload as sent, and fails at unwrapping.
test.each([
  ['as it should be', {}, 200],
  ['without proof of the application', { secretKey: undefined }, 605],
  ['with the proof of another time', { timeTemp: String(Math.floor(Date.now() / 1000) - 60) }, 605],
  ['with a proof that is none', { secretKey: 'AAAA' }, 605],
  ['from something that is no app client', { [protocol.appClientHeader]: undefined }, 605],
  ['that names nobody', { loginUserId: undefined }, 605],
  ['with another kind of body', { 'Content-Type': 'text/plain' }, 605],
  ['with a signature over something else', { sign: md5('other') }, 605],
  ['sent again after an hour', { signTime: longAgo }, 605],
  ['that another site has sent', { 'Sec-Fetch-Site': 'cross-site' }, 403],
  ['in a mode that nobody knows', { JTENTT: '9' }, 400],
  ['that is not in the mode it names', { JTENTT: '3' }, 605],
])('a request %s', async (_, headers, status) => {
  const phone = (await startSandbox()).phone()
  expect((await phone.post(path, question, headers)).status).toBe(status)
})

test('with signing on, only the configuration is told to those who do not sign', async () => {
  const phone = (await startSandbox({ signing: true })).phone()
  expect((await phone.post(path, question)).status).toBe(605)
  expect(await phone.get('/travel/security/config/get')).toEqual({ status: 200, data: 'true' })
})

test('unknown paths, other methods and missing sessions each have a status of their own', async () => {
  const phone = (await startSandbox()).phone()
  const member = { cid: '1001', userId: '2001' }
  expect((await phone.post('/travel/nowhere', member)).status).toBe(501)
  expect((await phone.get(path)).status).toBe(405)
  expect((await phone.post('/travel/greyApp/getGreySetting', member)).status).toBe(401)
  // Without a session cookie the answer was 401; one that the sandbox never gave out leads to 601.
  phone.cookies.set('travel_session', 'guessed')
  expect((await phone.post('/travel/greyApp/getGreySetting', member)).status).toBe(601)
  // Visitors may ask it, too, but not about a company.
  expect((await phone.post(path, [{ cid: '1001', paramName: 'IS_OPEN_TRATOOLS_CONTROL' }])).status).toBe(601)
})

test('a session sees its own company only, and the staged release only as its member', async () => {
  const phone = (await startSandbox()).phone()
  await phone.logIn('lilan')
  const ask = async (area: string, cid: string) =>
    (await phone.post(`/travel/${area}/getSystemParameters`, [{ cid, paramName: 'AUTO_SCREENSHOT_POINT' }]))
      .status
  // An empty cid is refused like a foreign one, instead of standing for the user's own company.
  expect(await Promise.all(['1001', '1002', ''].map((cid) => ask('base', cid)))).toEqual([200, 403, 403])
  // Who is not a member of the staged release gets the same 501 as for a path that doesn't exist.
  expect(await ask('grey/base', '1001')).toBe(501)
  // The company is checked even where it lies deeper in the body, here in userParams.
  const home = { userParams: { userId: '2001', cid: '1002' } }
  expect((await phone.post('/travel/home/getHomeUserInfo', home)).status).toBe(403)
})

// The check of the application only wants these headers filled. Here they must also agree with the
// session.
test.each([
  ['the user who is logged in', { loginUserId: '2001', loginCid: '1001' }, 200],
  ['another user', { loginUserId: '2002', loginCid: '1001' }, 403],
  ['another company', { loginUserId: '2001', loginCid: '1002' }, 403],
])('headers that name %s', async (_, headers, status) => {
  const phone = (await startSandbox()).phone()
  await phone.logIn('lilan')
  expect((await phone.post('/travel/home/getCountryList', {}, headers)).status).toBe(status)
})

test('faults hit the requests that they are meant for, and each platform has its own', async () => {
  // Every third matching request loses its answer, counted for each platform by itself.
  const { phone } = await startSandbox({ faults: [{ kind: 'lostAnswer', path: 'getBatchParam', every: 3 }] })
  const [first, other] = [phone(), phone()]
  // This cookie chooses the platform, so the second phone talks to another one.
  other.cookies.set('sandbox', 'another')
  const ask = async (from = first) =>
    (await from.post(path, question).catch(() => ({ status: 'lost' }))).status
  // The calls run in this order. With one count for both platforms, the other phone's call would
  // be the third and get lost; instead it is the first phone's own third.
  expect([await ask(), await ask(), await ask(other), await ask(), await ask()]).toEqual([
    200,
    200,
    200,
    'lost',
    200,
  ])
})

test('answers can come in another order than their questions', async () => {
  const phone = (await startSandbox({ faults: [{ kind: 'outOfOrder', times: 1 }] })).phone()
  const arrived: string[] = []
  const ask = (name: string) => phone.post(path, question).then(() => arrived.push(name))
  const first = ask('first')
  // The head start makes sure that the first question is on its way before the second is asked;
  // without it, the order of arrival would prove nothing.
  await new Promise((later) => setTimeout(later, 50))
  await Promise.all([first, ask('second')])
  expect(arrived).toEqual(['second', 'first'])
})
