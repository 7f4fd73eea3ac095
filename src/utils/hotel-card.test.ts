/*
 * Checks the card's texts for one complete order, then how its title changes with single fields.
 */
import { expect, it } from 'vitest'
import { hotelCardOf } from './hotel-card'

const order = {
  aCityName: '上海',
  hotelName: '江畔酒店',
  roomName: '大床房',
  orderNum: 'H1',
  createDate: '2026-12-01 09:00:00',
  aprvStatus: 1,
  orderStatus: '2',
  payStatus: 0,
  orderData:
    '{"checkiners":[{"checkinerName":"李岚"},{"checkinerName":"周青"}],"breakfastDesc":"双早","totalAmount":980,"checkinDate":"2026-12-05","checkoutDate":"2026-12-07"}',
}

it('the agent sees at once which stay it is about', () => {
  expect(hotelCardOf(order)).toMatchObject({
    title: '酒店订单信息(上海)-待支付',
    sub_title: '江畔酒店 大床房|双早',
    other_title_two: '入住时间：2026-12-05至2026-12-07',
    other_title_three: '入住人：李岚 周青   订单时间：2026-12-01',
    price: '980元',
  })
})

// Status 5 is looked up among the order states, while approval 3 wins over any order status. The
// unknown 99 falls back to the approval status, here 1; without one the title ends after the dash,
// and damaged JSON doesn't throw.
it.each([
  [{ orderStatus: '5' }, '已确认'],
  [{ aprvStatus: '3' }, '已驳回'],
  [{ orderStatus: '99' }, '1'],
  [{ orderData: 'damaged', aprvStatus: undefined }, ''],
])('an order with %j is called "%s"', (changes, state) =>
  expect(hotelCardOf({ ...order, ...changes }).title).toBe(`酒店订单信息(上海)-${state}`),
)
