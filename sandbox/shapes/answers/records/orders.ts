import { anything, fields, inOrder, perhapsText, sometimes, text, type Fields } from '../notation.ts'

/** What an order was charged to. */
const attribution = fields(`
  taskName taskNumber|taskCode businessSubcateName businessSubcateCode costItemId costItemName costBelongName costBelongCode
  costOrgName costOrgCode expTypeName expTypeCode famProjectName famProjectNumber expenditureType wbsId wbsName
  subItemId subItemName equipmentUnitId equipmentUnitName profitCenterId profitCenterName
`)

const orderCostCenter = fields('costCenterId costCenterDxmc percentage userId')

/** Details of an order by its kind. Legs of a journey with several flights stand in `extInfo`, as JSON text. */
export const flightDetails: Fields = {
  ...fields(`
    passengerName passengerMobile idNumber idType email cname cabin takeoffPort landingPort takeoffPortName landingPortName
    fromTerminal toTerminal fromCity toCity planeType landingTime hasMeal stopoverCity shareFlag shareAirlineName
    shareFlightNum finallyPrice fuelPrice airportPrice isBuyInsure isCostShare ifInternational|isInternational
  `),
  /** Stands in the order itself, too. */
  ...sometimes('takeoffTime'),
  legIds: anything,
  extra: anything,
  extInfo: perhapsText(fields('key value')),
}

const hotelDetails = {
  ...fields(`
    hotelId hotelName hotelPhone roomTypeId productId productType roomName cname sellChannels source hotelRoomType checkinDate
    checkoutDate endDate cancelRule canCancel isCostShare
    bookedName bookedPhone contactName contactPhone contactEmail emergencyResaon
  `),
  ...sometimes('orderId bedType breakfastDesc totalAmount isChummage'),
  checkiners: inOrder({
    ...fields('checkinerName checkinerPhone idNumber'),
    ...sometimes('costPercentage'),
  }),
}

const trainDetails = {
  ...fields(`
    departureStationName arrivalStationName departureCityName takeoffPort landingPort takeoffTime landingTime trainNum lastTimeText
    orderStatus finallyPrice userCnNameMobile bookedName bookedPhone contactName contactPhone contactEmail emergencyResaon
    isCostShare
  `),
  passengerList: inOrder(fields('userCnName|userName mobilePhone idNumber|idCard seatNo')),
}

/** One ticket of one traveller, as far as lists and pages give the same. Its change and its refund are orders of their own. */
const ticket = {
  ...fields(`
    id orderNum orignalNum ticketNum returnNum orderType typeId changeOrderId refundOrderId toPrivateBillType applyId travelApplyNum
    userId replaceUserId passengerName cid source orderStatus ticketStatus aprvStatus comfirmStatus comfirmReason corpPayType
    corpPersonType isInternational isEmergency flightNum airlineName startDate takeoffTime dCityName aCityName cabinName discount
    chaibiaoDiscount stops stopDesc totalAmount originalPrice addFee checkChangeFee airportPrice fuelPrice preRefundFee createDate
    payLastTime dizMessage overproofReason noLowestReason noDueReason emergencyResaon changeReason refundReason rcExplain
    refundRcExplain remark reason travelType travelTypeId costItemID userCnName phone isCostShare changePolicy refundPolicy
    backPolicy signPolicy luggagePolicy
  `),
  originalOrderCreate: fields('id'),
  billCostCenters: orderCostCenter,
  /** The flag tells how the traveller has judged the order afterwards. */
  orderCreateDetails: { ...attribution, ...sometimes('consumeConfirmFlag') },
  orderData: text(flightDetails),
}

export const flightOrderInList = { ...ticket, ...sometimes('endDate dCityId aCityId') }

/** What whoever approves an order may be told besides. */
const forApprovers = sometimes('passengerCompName submitCompanyName')

export const flightOrder = {
  ...ticket,
  ...fields('dCityId aCityId passengerMobile idNumber alipayType'),
  ...sometimes('endDate personPaymentFee checkRefundFee'),
  ...forApprovers,
}

/** An order of any kind, with all that its pages show. */
export const anyOrder = {
  ...ticket,
  ...fields(`
    endDate dCityId aCityId replaceRankId idNumber passengerMobile alipayType reimburseType payStatus amountTax comPayAmount
    personPayAmount liveCount overApprovalFlg refundType refundDate refundDayCount checkRefundFee happenedFee orgOrderStatus
    sellChannels hotelId hotelName address baiduLat baiduLon startTime endTime timeDesc payLastTimeSec
  `),
  ...sometimes('personPaymentFee changeFee changeRefundFee'),
  ...forApprovers,
  // What a change has cost is told beside the first price.
  originalOrderCreate: fields('id totalAmount'),
  orderCreateDetails: {
    ...attribution,
    ...fields('hotelRoomType hourRoomStartTime hourRoomEndTime consumeConfirmFlag'),
  },
  orderData: text({ ...flightDetails, ...hotelDetails, ...trainDetails }),
}
