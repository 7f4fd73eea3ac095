/*
 * Checks which fee `withRefundFee` hands over: the order's own, or that of its separately asked
 * sums, and that a failed question fails the reading too.
 */
import { expect, test } from 'vitest'
import { ask } from '@/utils/asked'
import { withRefundFee } from './refund-sums'

const sums = { checkRefundFeeT: 86 }
const busy = { code: '500' }

test.each<[string, { checkRefundFee?: number }, () => Promise<typeof sums>, unknown]>([
  ['the fee of its sums', {}, async () => sums, 86],
  ['its own fee before that', { checkRefundFee: 0 }, async () => sums, 0],
  ['no fee that nobody could name', {}, () => Promise.reject(busy), busy],
])('whoever decides about a refund reads %s', async (_, order, question, expected) => {
  const reading = withRefundFee(Promise.resolve({ ...order, sums: ask(question) }))
  const fee = reading.then(({ checkRefundFee }) => checkRefundFee)
  // The rejection is turned into a value, so one comparison serves fees and failure alike.
  expect(await fee.catch((reason) => reason)).toBe(expected)
})
