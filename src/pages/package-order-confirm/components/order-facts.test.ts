/*
 * Checks who sleeps in a booked room and what each guest bears, also when the booking can't be
 * parsed.
 */
import { expect, test } from 'vitest'
import { guestsOf } from './order-facts'

const room = (booking: unknown) => ({
  id: 1,
  typeId: '1',
  passengerName: '李岚',
  totalAmount: '333.33',
  orderData: typeof booking === 'string' ? booking : JSON.stringify(booking),
})
const guest = (checkinerName: string, costPercentage = 0) => ({ checkinerName, costPercentage })

// Half of 333.33 is no whole cent, so the shares are 166.67 and 166.66 and still add up to the
// total.
test.each([
  ['two share it', { isChummage: '1', checkiners: [guest('李岚', 50), guest('何琳', 50)] }, [166.67, 166.66]],
  ['each pays alone', { isChummage: 0, checkiners: [guest('李岚')] }, [undefined]],
  ['its booking is damaged', '{"checkiners":', [undefined]],
] as const)('who sleeps in a room: %s', (_, booking, shares) => {
  const { guests, isShared } = guestsOf(room(booking))
  expect(guests.map(({ share }) => share)).toEqual(shares)
  expect([guests[0]!.name, isShared]).toEqual(['李岚', shares.length > 1])
})
