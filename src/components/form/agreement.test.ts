/*
 * Feeds the agreement function one listed fee per reading, or an error for a failed one, and
 * records which fees the person is asked about.
 */
import { expect, it } from 'vitest'
import { agreementTo } from './agreement'

const busy = new Error('服务繁忙')

it.each<[string, (number | Error)[], read: number | undefined, asked: number[]]>([
  ['what still holds after the yes', [5, 5], undefined, [5]],
  ['what has risen twice meanwhile', [5, 8, 9, 9], undefined, [5, 8, 9]],
  ['what a busy platform can’t say again', [5, busy], undefined, [5]],
  ['what has changed since it was read on the form', [8, 8], 5, [8]],
  ['nothing that was read on the form, and holds', [5], 5, []],
  ['nothing, where a busy platform can’t say whether the form still holds', [busy], 5, []],
])('somebody is asked about %s', async (_, fees, read, asked) => {
  const questions: number[] = []
  const now = async () => {
    const fee = fees.shift()!
    if (fee instanceof Error) throw fee
    return fee
  }
  // `push` answers the new length, so each question gets a yes.
  const isSure = agreementTo(now, async (fee) => questions.push(fee) > 0, read)
  // Empty `fees` means no reading was skipped: of 5, 8, 9, 9 the last equals the agreed 9 and ends
  // the loop.
  expect([await isSure(), questions, fees]).toEqual([true, asked, []])
})

it('whoever says no is asked again the next time, and a busy platform names no first price', async () => {
  const answers = [false, true]
  const isSure = agreementTo(
    () => 5,
    async () => answers.shift()!,
  )
  // A no leaves nothing agreed, so the same 5 is asked about again.
  expect([await isSure(), await isSure(), answers]).toEqual([false, true, []])
  await expect(
    agreementTo(
      () => Promise.reject(busy),
      async () => true,
    )(),
  ).rejects.toBe(busy)
})
