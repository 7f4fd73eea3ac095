/*
 * Runs the real filter against a mocked settings answer. `beforeEach` logs in to an organisation
 * with an id not used before, which makes the filter start with new rules and a count of 0;
 * without that, one test's words would serve the next. `organisationBans` sets the standing
 * answer, and the `Once` answers come before it.
 */
import { beforeEach, expect, it, vi } from 'vitest'

const server = vi.hoisted(() => ({ getSystemParameters: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))

import { storeLoginContext } from '@/session'
import { filterSensitiveWord, initSensitiveWord, loadSensitiveWords } from './sensitivewordfilter'

function organisationBans(words: string, control = 'true') {
  const data = [
    { paramName: 'SENSITIVE_WORD_CONTROL', paramValue: control },
    { paramName: 'ENSITIVE_WORDS', paramValue: words },
  ]
  server.getSystemParameters.mockResolvedValue({ code: 0, data })
}

let organisations = 0
const changeOrganisation = () =>
  storeLoginContext({ LoginContext: { userId: 'me', loginOrgId: `${++organisations}` } })

beforeEach(() => {
  changeOrganisation()
  server.getSystemParameters.mockReset()
})

// In `xabcx` the path of `abcd` breaks off after c without a word, and the search starts again at
// b, where it finds `bc`.
it.each([
  ['ab,abc', 'xxabcx', 'abc'],
  ['abc,ab', 'xxabx', 'ab'],
  ['abcd,bc', 'xabcx', 'bc'],
  ['机密', '这是机 - 密。', '机密'],
  ['ABC', 'abc', ''],
  [',,', 'abc', ''],
  ['ab', undefined, ''],
])('bans "%s": "%s" holds "%s"', async (words, text, found) => {
  organisationBans(words)
  expect(await filterSensitiveWord(text)).toEqual({ flag: found !== '', sensitiveWord: found })
})

it('finds nothing while the organisation has it switched off', async () => {
  organisationBans('ab', 'false')
  expect((await filterSensitiveWord('ab')).flag).toBe(false)
})

it('asks for the words on the first and on every 200th further check', async () => {
  organisationBans('ab')
  // The counts run from 0 to 199, and just the first asks. The next check finds 200, a multiple of
  // 200, and asks again.
  for (let check = 1; check <= 200; check++) await filterSensitiveWord('ab')
  expect(server.getSystemParameters).toHaveBeenCalledTimes(1)
  organisationBans('cd')
  expect((await filterSensitiveWord('ab')).flag).toBe(false)
  expect(server.getSystemParameters).toHaveBeenCalledTimes(2)
})

it('shows the rules, and keeps the last ones when the answer is empty or none comes', async () => {
  organisationBans('ab,cd')
  await loadSensitiveWords()
  server.getSystemParameters.mockResolvedValueOnce({ code: 0, data: [] })
  expect(await loadSensitiveWords()).toEqual(['ab', 'cd'])
  server.getSystemParameters.mockRejectedValueOnce(new Error('offline'))
  expect((await filterSensitiveWord('ab')).flag).toBe(true)
  // All of them have been lifted.
  server.getSystemParameters.mockResolvedValueOnce({ code: 0, data: [{ paramName: 'ENSITIVE_WORDS' }] })
  // The count stands at 1, so the check below wouldn't ask by itself; it waits for the reload
  // begun here.
  initSensitiveWord()
  expect((await filterSensitiveWord('ab')).flag).toBe(false)
})

it('opens a form without the words, and asks for them again at the first check', async () => {
  server.getSystemParameters.mockRejectedValueOnce(new Error('offline'))
  initSensitiveWord()
  await vi.waitFor(() => expect(server.getSystemParameters).toHaveBeenCalledOnce())
  // Lets the failed reload clear itself away first; a check that came sooner would join it and
  // fail, too.
  await new Promise((resolve) => setTimeout(resolve))
  organisationBans('ab')
  expect((await filterSensitiveWord('ab')).flag).toBe(true)
})

it('asks once for all that is typed meanwhile, and again after a failure', async () => {
  server.getSystemParameters.mockRejectedValueOnce(new Error('offline'))
  await expect(filterSensitiveWord('a')).rejects.toThrow('offline')
  organisationBans('ab')
  // The failed check wasn't counted, so both start at 0 and share one reload: two requests in all.
  const answers = await Promise.all(['a', 'ab'].map(filterSensitiveWord))
  expect(answers.map(({ flag }) => flag)).toEqual([false, true])
  expect(server.getSystemParameters).toHaveBeenCalledTimes(2)
})

it('never applies the words of another organisation, however late they come', async () => {
  organisationBans('ab')
  // Its rules are picked now, before the change, so the answer is written to the old ones.
  const late = loadSensitiveWords()
  changeOrganisation()
  server.getSystemParameters.mockResolvedValue({ code: 0, data: [] })
  await late
  expect((await filterSensitiveWord('ab')).flag).toBe(false)
})
