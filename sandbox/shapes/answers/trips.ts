import { envelope, fields, inOrder, perhapsText, resultEnvelope, type Answers } from './notation.ts'
import { liveFlight } from './records/live-flight.ts'
import { flightDetails } from './records/orders.ts'

const leg = fields('takeoffTime landingTime toCityName transferTime')

/** What the buttons of a trip go by, and what they hand on: the order, without its own page having been read. */
const tripOrder = {
  ...flightDetails,
  ...fields(`
    orderNum orignalNum ticketNum returnNum ticketStatus comfirmStatus flightNum airlineName dCityId dCityName aCityId aCityName
    cabinName discount corpPayType corpPersonType realFee totalAmount isRecuperation userId replaceUserId rankId replaceRankId rankName
    costCenterName costCenterId sex compName reason alipayType travelType travelTypeId reimburseType costItemID overproofReason
    isEmergency source sellChannels
    hotelRoomType hourRoomStartTime hourRoomEndTime roomName breakfastDesc hotelId hotelName address baiduLat baiduLon checkinerName
    checkinerPhone refundType actCheckoutDate liveCount productType checkinDate cancelRule canCancel bookedPhone contactPhone
    departureCityName arrivalStationName trainNum seatNo
  `),
  flightInfos: perhapsText(inOrder(leg)),
  extra: perhapsText(fields('key value')),
  passengerList: inOrder(
    fields(
      'userId userCnName|userName mobilePhone idNumber|idCard rankId costCenterId costCenterName seatNo',
    ),
  ),
}

const recuperationOrder = fields(`
  id orderNum orderStatus typeId tourismName tourismId checkinDate checkoutDate source hotelRoomType hourRoomStartTime hourRoomEndTime
  roomName breakfast baiduLat baiduLon hotelId hotelName address acityName userId replaceUserId corpPayType corpPersonType realFee
  totalAmount cancelRule
`)

const tripDay = {
  ...fields('tripDay tripWeekDay'),
  tripOrderList: inOrder({
    ...fields(`
      id typeId orderType orderTitle orderStatus applyId startDate endDate startCity endCity startTime endTime timeDesc isChummage
      corpPayType source
    `),
    flightDynamicsInformation: liveFlight,
    exDataMap: tripOrder,
  }),
  recuperationOrder,
}

/** Coming and past trips, with the weather and the tips for them. */
export const trips: Answers = {
  '/travel/orderCreate/getUserTripPage': {
    ...fields('success message'),
    result: { total: 'value', rows: tripDay },
  },
  '/travel/orderCreate/getLeaderTripSummary': resultEnvelope(fields('userId userName tripCount')),
  '/travel/information/getTripArticleList': envelope(
    inOrder({
      ...fields('sourceType startCity endCity'),
      travelInfoList: inOrder(
        fields('id articleTitle commentary coverImgUrl publicTime browseCount likeCount commentCount'),
      ),
    }),
  ),
  '/travel/weather/getWeather': fields('weatherIcon temperature cityName weatherTxt'),
  /** The first day is today. */
  'GET /travel/weather/weatherRestSvr/{id}': inOrder(fields('days weather_icon temperature weather')),
  '/travel/train/getTrainPlatform': envelope(fields('ticketEntrance')),
}
