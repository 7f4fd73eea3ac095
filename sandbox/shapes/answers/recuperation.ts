import { envelope, fields, inOrder, page, resultEnvelope, sometimes, text, type Answers } from './notation.ts'

const order = fields(`
  id orderNum orderStatus refundOrderId tourismName productSpec checkinDate checkoutDate checkiner checkinerPhone
  createTime payLastTime`)

const room = {
  ...fields(`
    roomId roomName productId productSpec days price breakfastDesc bedType area windowType tags policyIntro cancelType
    cancelRule supportSpecialInvoice`),
  // The first entry is the day of arrival.
  dailyPrices: inOrder(fields('price count')),
}

/** Stays in houses for recuperation, and what is needed to apply for one. */
export const recuperation: Answers = {
  '/travel/cityManager/getProvinceList': envelope(text({ data: fields('provinceCode nameCn name code') })),
  // The first length of a stay is the one that a new search starts with.
  '/travel/car/getMemoDetail': envelope(text(inOrder(fields('optValue optName code')))),
  '/travel/healingRecuperation/findHealingRecuperation': page(
    fields('userId userName unUseCount unUseDay outUnUseCount outUnUseDay'),
  ),
  '/travel/recuperation/getList': resultEnvelope({
    totalPage: 'value',
    hotels: inOrder({
      ...fields('hotelId hotelName picture desc days cityName isSaleOut stateCode'),
      ...sometimes('source sellChannels latitude longitude'),
    }),
  }),
  '/travel/recuperation/detail': resultEnvelope({
    ...fields('hotelId hotelName address cityCode cityName lat lon vipHotel'),
    ...sometimes('source description districtZoneName businessZoneName recuperationStandard'),
    images: inOrder(fields('imageName imageUrl')),
    rooms: room,
  }),
  '/travel/orderCreate/recuperationCreateCheck': fields('code message'),
  '/travel/recuperation/createOrder': fields('code msg'),
  '/travel/recuperation/orderList': page(inOrder({ ...order, ...fields('cancelRule') })),
  // Asked only to learn whether an application has any.
  '/travel/travelApply/getRecuperationByApplyNum': { rows: fields('id') },
  '/travel/recuperation/orderDetail': {
    ...order,
    ...fields(`
      cid orderType travelApplyId travelReason desc memo checkinerIdNumber contactName contactPhone aprvStatus
      payStatus personPayAmount corpPersonType refundType refundAmount refundReason dizMessage`),
    ...sometimes('submitCompanyName'),
  },
  '/travel/recuperation/refundOrderCheck': resultEnvelope(fields('canCancel canCancelMessage')),
  '/travel/recuperation/refundOrder': resultEnvelope(fields('status')),
}
