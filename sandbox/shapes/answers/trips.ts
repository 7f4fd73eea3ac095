import {
  envelope,
  fields,
  inOrder,
  perhapsEnvelope,
  perhapsText,
  resultEnvelope,
  sometimes,
  type Answers,
} from './notation.ts'
import { liveFlight } from './records/live-flight.ts'
import { flightDetails } from './records/orders.ts'

const leg = fields('takeoffTime landingTime toCityName transferTime')

/** What a trip shows of its order. Some platforms add what its buttons go by and hand on. */
const tripOrder = {
  ...flightDetails,
  ...fields(`
    flightNum dCityName aCityName corpPayType corpPersonType realFee totalAmount isRecuperation userId replaceUserId
    hotelRoomType hourRoomStartTime hourRoomEndTime roomName breakfastDesc hotelId hotelName address baiduLat baiduLon checkinerName
    checkinerPhone refundType actCheckoutDate
  `),
  ...sometimes(`
    orderNum orignalNum ticketNum returnNum ticketStatus comfirmStatus airlineName dCityId aCityId cabinName discount rankId
    replaceRankId rankName costCenterName costCenterId sex compName reason alipayType travelType travelTypeId reimburseType costItemID
    overproofReason isEmergency source sellChannels liveCount productType checkinDate cancelRule canCancel bookedPhone contactPhone
    departureCityName arrivalStationName trainNum seatNo
  `),
  flightInfos: perhapsText(inOrder(leg)),
  extra: perhapsText(fields('key value')),
  passengerList: sometimes(
    inOrder(
      fields(
        'userId userCnName|userName mobilePhone idNumber|idCard rankId costCenterId costCenterName seatNo',
      ),
    ),
  ),
}

const recuperationOrder = {
  ...fields(`
    id orderNum orderStatus typeId tourismName tourismId checkinDate checkoutDate source hotelRoomType hourRoomStartTime
    hourRoomEndTime roomName breakfast baiduLat baiduLon hotelId hotelName address acityName userId replaceUserId corpPayType
    corpPersonType realFee totalAmount
  `),
  ...sometimes('cancelRule'),
}

const tripDay = {
  ...fields('tripDay tripWeekDay'),
  tripOrderList: inOrder({
    ...fields(`
      id typeId orderType orderTitle orderStatus startDate endDate startCity endCity startTime endTime timeDesc isChummage
      corpPayType source
    `),
    ...sometimes('applyId'),
    flightDynamicsInformation: liveFlight,
    exDataMap: tripOrder,
  }),
  recuperationOrder,
}

/** Coming and past trips, with the weather and the tips for them. */
export const trips: Answers = {
  '/travel/orderCreate/getUserTripPage': {
    ...fields('success'),
    ...sometimes('message'),
    result: { total: 'value', rows: tripDay },
  },
  '/travel/orderCreate/getLeaderTripSummary': perhapsEnvelope(
    resultEnvelope(fields('userId userName tripCount')),
  ),
  '/travel/information/getTripArticleList': perhapsEnvelope(
    envelope(
      inOrder({
        ...fields('sourceType startCity endCity'),
        travelInfoList: inOrder(
          fields('id articleTitle commentary coverImgUrl publicTime browseCount likeCount commentCount'),
        ),
      }),
    ),
  ),
  '/travel/weather/getWeather': fields('weatherIcon temperature cityName weatherTxt'),
  /** The first day is today. */
  'GET /travel/weather/weatherRestSvr/{id}': inOrder(fields('days weather_icon temperature weather')),
  '/travel/train/getTrainPlatform': perhapsEnvelope(envelope(fields('ticketEntrance'))),
}
