/*
 * Checks how an order is put into words and figures: the guests of a room with their shares, the
 * lines that describe an order, and the fields it gives to a trip cost. Details may stand on the
 * order itself or inside orderData, which is JSON kept as text, so the cases feed both.
 */
import { expect, test } from 'vitest'
import type { OrderToConfirm } from '@/api/records/order-confirmation'
import type { TripCost } from '@/api/records/push'
import { asCost, guestsOf, linesOf } from './order-facts'

/**
 * Text goes in as it is, which lets a case pass broken JSON; everything else is serialized first.
 */
const room = (booking: unknown) => ({
  id: 1,
  typeId: '1',
  passengerName: '李岚',
  totalAmount: '333.33',
  orderData: typeof booking === 'string' ? booking : JSON.stringify(booking),
})
const guest = (checkinerName: string, costPercentage = 0) => ({ checkinerName, costPercentage })

// Shares of 50 split 333.33 into 166.67 and 166.66, which add up to the total. Guests without a
// costPercentage get no share at all, yet the room still counts as shared.
test.each([
  ['two share it', { isChummage: '1', checkiners: [guest('李岚', 50), guest('何琳', 50)] }, [166.67, 166.66]],
  [
    'nobody tells who bears how much',
    { isChummage: 1, checkiners: [{ checkinerName: '李岚' }, { checkinerName: '何琳' }] },
    [undefined, undefined],
  ],
  ['each pays alone', { isChummage: 0, checkiners: [guest('李岚')] }, [undefined]],
  ['its booking is damaged', '{"checkiners":', [undefined]],
] as const)('who sleeps in a room: %s', (_, booking, shares) => {
  const { guests, isShared } = guestsOf(room(booking))
  expect(guests.map(({ share }) => share)).toEqual(shares)
  expect([guests[0]!.name, isShared]).toEqual(['李岚', shares.length > 1])
})

test('each flight of a journey has its own time, places and number', () => {
  const leg = (flightNum: string, takeoffTime: string, fromCityName: string, toCityName: string) => ({
    airlineName: '晴空航空',
    flightNum,
    takeoffTime,
    fromCityName,
    toCityName,
  })
  const flightInfos = [
    leg('QK1', '20270105083000', '北京', '香港'),
    leg('QK2', '20270106001000', '香港', '伦敦'),
  ]
  // The flights are encoded twice: as text in value, and again with the whole orderData.
  const extInfo = [{ key: 'flightInfoItem', value: JSON.stringify({ flightInfos }) }]
  const order = { id: 1, typeId: 0, cabinName: '经济舱', orderData: JSON.stringify({ extInfo }) }
  // Two lines for each flight, in the order of the journey. The second leaves at 00:10 on the next
  // day, so the date can't be taken from the first; the cabin comes from the order and stands with
  // both.
  expect(linesOf(order)).toEqual([
    expect.stringMatching(/01月05日 周二 08:30 北京 → 香港$/),
    '晴空航空 | QK1 | 经济舱',
    expect.stringMatching(/01月06日 周三 00:10 香港 → 伦敦$/),
    '晴空航空 | QK2 | 经济舱',
  ])
})

test.each<[Partial<OrderToConfirm>, Partial<TripCost>, (string | RegExp)[]]>([
  [
    { typeId: 0, startDate: '2027-01-05', takeoffTime: '08:30', flightNum: 'QK1', discount: '6.5' },
    { startCity: '' },
    [/01月05日 周二 08:30$/, /^QK1 \| 6.5折$/],
  ],
  [{ typeId: 7, dCityName: '北京', applyType: 8 }, { startCity: '北京差旅用车', endCity: '' }, []],
  [{ typeId: 7, dCityName: '北京', applyType: '1' }, { startCity: '北京公务用车' }, []],
  [{ typeId: 1, dCityName: '北京', aCityName: '上海' }, { hotelName: '上海' }, []],
  [{ typeId: 1, dCityName: '上海', orderData: '{"hotelName":"云杉酒店"}' }, { hotelName: '云杉酒店' }, []],
  [{ typeId: 1, dCityName: '上海', hotelName: '云杉酒店' }, { hotelName: '云杉酒店' }, []],
])('an order is told by what its list has: %o', (order, cost, lines) => {
  // The order is spread last, so its own typeId replaces the 0.
  const whole = { id: 1, typeId: 0, ...order }
  expect(asCost(whole)).toMatchObject(cost)
  // The whole list is compared, so an empty one demands that there are no lines, while the cost
  // above is checked only for the fields named.
  expect(linesOf(whole)).toEqual(lines.map((line) => expect.stringMatching(line)))
})
