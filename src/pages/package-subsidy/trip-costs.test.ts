/*
 * Runs readCosts against the sandbox, for one trip with a cost that was handed over and one that
 * wasn't.
 */
import { expect, it } from 'vitest'
import { useSandbox } from '../../../tests/app-at-sandbox'
import { readCosts } from './trip-costs'

const { logIn, add } = useSandbox()

it('what has been handed over of a trip is only to be read, the rest can be changed', async () => {
  await add({
    applications: [{ id: '88', state: 4 }],
    orders: [
      { typeId: 2, applyId: '88', totalAmount: 80, push: 1 },
      { typeId: 2, applyId: '88', totalAmount: 50 },
    ],
  })
  await logIn('lilan')
  const { people } = await readCosts('88')
  const items = people.flatMap((person) => person.items)
  const told = await Promise.all(
    items.map(async ({ totalAmount, isSettled }) => [Number(totalAmount), await isSettled()]),
  )
  // Without a comparator the pairs are sorted as texts, "50,false" before "80,true", so the order
  // of the answer doesn't matter.
  expect(told.toSorted()).toEqual([
    [50, false],
    [80, true],
  ])
})
