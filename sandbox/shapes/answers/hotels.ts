/*
 * Shapes the answers for finding a hotel: places and keywords to search by, the result list, one
 * hotel in detail, and the collected ones. Small shapes nest in bigger ones: rate plans in rooms,
 * rooms in the detail answer, zones in the search filters. Wrappers such as perhapsEnvelope and
 * perhapsText mark where platforms pack the same data differently.
 */
import {
  envelope,
  fields,
  inOrder,
  perhapsEnvelope,
  perhapsText,
  sometimes,
  verdict,
  type Answers,
} from './notation.ts'

/**
 * The spread merges two kinds of entry: areaId becomes 'value', while areaType becomes a Marked
 * 'sometimes' around 'value'. A list has the shape of its rows, so this also describes a list of
 * zones.
 */
const zone = { ...fields('areaId areaName districtId'), ...sometimes('areaType') }
/**
 * One level deeper than a zone. Groups of stations and scenic spots promise no order; brands wrap
 * this shape in inOrder.
 */
const zoneGroup = { items: zone }

/**
 * A row of the search result only. The detail answer spells out its own fields, so a field added
 * here doesn't reach it.
 */
const hotel = {
  ...fields(`
    hotelId hotelName bigPicture iconPath score vipHotel isPeaceRoom isSaleOut source sellChannels districtZoneName
    businessZoneName longitude latitude distance lowestPrice`),
  ...sometimes(
    'picture address phone stars productType cityCode commonFacilities instantConfirmation tagName',
  ),
}

/**
 * Position alone ties a price to its night: the third row of dailyPrices is the third night, so
 * without inOrder the prices could land on the wrong nights. The special services carry no such
 * promise.
 */
const ratePlan = {
  ...fields(`
    productId roomTypeId productType source sellChannels vipHotel bedType windowType breakfastDesc cancelType cancelRule
    supportSpecialInvoice serviceFee avgPrice totalAmount`),
  // The nights bear no dates.
  dailyPrices: inOrder(fields('price feeRate')),
  hotelSpecialServiceList: fields('serviceName'),
  hourlyRoomDetail: fields('duration hourlyRoomStartTime hourlyRoomEndTime'),
}

/**
 * The detail answer uses this without inOrder, so rooms may come in any order while the plans
 * within each keep theirs. Cancel terms are promised on the plan but only sometimes here.
 */
const room = {
  ...fields('roomName bedType area floor lowestPrice instantConfirmation supplierCode rateplanCode hadRoom'),
  ...sometimes('cancelType cancelRule'),
  // A room bears the label of its first rate plan.
  products: inOrder(ratePlan),
}

/** Hotels, their rooms, and what a search for them offers. */
export const hotels: Answers = {
  '/travel/hotel/getCityInfoByName': inOrder(fields('city code')),
  '/travel/hotel/queryShangQuanList': envelope({
    district: zone,
    business: zone,
    hospital: zone,
    subway: zone,
    university: zone,
    station: zoneGroup,
    scenicSpot: zoneGroup,
    // The first group holds the brands that are offered as keywords.
    brand: inOrder(zoneGroup),
  }),
  '/travel/hotel/queryHotelBandList': envelope(fields('brandCode brandName')),
  '/travel/hotel/queryWorkcircle': fields('name latitude longitude'),
  '/travel/hotel/searchHotelKeyword': envelope(
    fields(`
      name type score desc districtZoneId bussinessZoneId hotelBrandIds hotelId latitude longitude`),
  ),
  '/travel/hotel/getCityHotSeasonDate': perhapsEnvelope({
    ...fields('code message'),
    result: perhapsText(fields('startTime endTime')),
  }),
  '/travel/hotel/getNewHotelTerm': envelope(
    perhapsText(fields('rankId term isLowestTerm isChange rankOverStandardControl')),
  ),
  '/travel/hotel/getHotelLabel': fields('bookedHotel collectHotel stayedHotel'),
  '/travel/hotel/searchHotel': {
    data: { ...fields('totalPage totalRecord message'), hotels: inOrder(hotel) },
  },
  '/travel/hotelDetail/getHotelDetail': perhapsEnvelope({
    ...fields(`
      hotelName phone address districtZoneId districtZoneName businessZoneName openTime star basisServiceSet roomCount
      longBrief firstCheckInDesc lastCheckOutDesc parkingInfo importantNotifyInfo bigPicture picture imagesBanner lat lon
      baiduLat baiduLon vipHotel source`),
    images: inOrder(fields('imageTypeName smallPicUrl')),
    // By kind of facility, and every hotel has kinds of its own.
    facilitiesV2: 'anything',
    hotelFacilityInfo: {
      basicFacilities: 'value',
      facilityDetail: fields('facilityGroupName facilityGroupList'),
    },
    rooms: room,
  }),
  '/travel/hotelDetail/getHotelCollectList': perhapsEnvelope(
    fields(`
    id objectId objectName collectType businessZoneName cityId cityName iconPath objectFilter objectDetail`),
  ),
  '/travel/hotelDetail/collectHotel': perhapsEnvelope(verdict),
  '/travel/hotelDetail/cancelCollectHotel': perhapsEnvelope(verdict),
}
