import { envelope, fields, inOrder, page, perhapsText, sometimes, text, type Answers } from './notation.ts'

const details = text({
  ...fields('isChummage'),
  checkiners: inOrder(fields('checkinerName costPercentage')),
  /** Flights of one journey stand here together, as JSON text. */
  extInfo: perhapsText(fields('key value')),
})

const order = {
  ...fields(`
    id typeId orderType startDate takeoffTime passengerName totalAmount airlineName flightNum cabinName discount hotelName
    replaceUserId`),
  ...sometimes('aprvStatus corpPayType corpPersonType'),
  orderData: details,
}

/** Travellers say whether an order was as they had wanted it: one by one, or by application. */
export const orderConfirmations: Answers = {
  '/travel/orderCreate/getConfirmOrderList': page(
    inOrder({
      ...order,
      ...fields('orderNum applyId state applyType userId dCityName aCityName startName endName'),
      ...sometimes('orderStatus endDate liveCount roomName seatNo personPayAmount'),
    }),
  ),
  '/travel/orderCreate/updateOrderConfirm': envelope('value'),
  '/travel/orderCreate/getOrderConfrimPelList': page(
    inOrder({
      ...fields('id reason startDate endDate'),
      ...sometimes('userId applyType state confirmDate'),
      orderCreateList: {
        ...order,
        ...fields('orderStatus startCity endCity endDate liveCount roomName seatNo'),
        ...sometimes('orderNum'),
      },
    }),
  ),
  '/travel/orderCreate/orderConfirmPel': envelope('value'),
}
