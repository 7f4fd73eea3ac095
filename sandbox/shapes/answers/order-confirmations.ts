import { envelope, fields, inOrder, page, perhapsText, text, type Answers } from './notation.ts'

const details = text({
  ...fields('isChummage'),
  checkiners: inOrder(fields('checkinerName costPercentage')),
  /** Flights of one journey stand here together, as JSON text. */
  extInfo: perhapsText(fields('key value')),
})

const order = {
  ...fields(`
    id orderNum typeId orderType orderStatus startDate endDate takeoffTime passengerName totalAmount airlineName flightNum cabinName
    discount hotelName liveCount roomName seatNo
  `),
  orderData: details,
}

/** Travellers say whether an order was as they had wanted it: one by one, or by application. */
export const orderConfirmations: Answers = {
  '/travel/orderCreate/getConfirmOrderList': page(
    inOrder({
      ...order,
      ...fields(`
        applyId state applyType userId replaceUserId dCityName aCityName startName endName aprvStatus corpPayType corpPersonType
        personPayAmount
      `),
    }),
  ),
  '/travel/orderCreate/updateOrderConfirm': envelope('value'),
  '/travel/orderCreate/getOrderConfrimPelList': page(
    inOrder({
      ...fields('id userId applyType state reason startDate endDate confirmDate'),
      orderCreateList: {
        ...order,
        ...fields('startCity endCity replaceUserId aprvStatus corpPayType corpPersonType'),
      },
    }),
  ),
  '/travel/orderCreate/orderConfirmPel': envelope('value'),
}
