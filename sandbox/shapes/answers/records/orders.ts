import { anything, fields, inOrder, perhapsText, text, type Fields } from '../notation.ts'

/** What an order was charged to, and how its traveller has judged it afterwards. */
export const attribution = fields(`
  taskName taskNumber|taskCode businessSubcateName businessSubcateCode costItemId costItemName costBelongName costBelongCode
  costOrgName costOrgCode expTypeName expTypeCode famProjectName famProjectNumber expenditureType wbsId wbsName
  subItemId subItemName equipmentUnitId equipmentUnitName profitCenterId profitCenterName consumeConfirmFlag
`)

export const orderCostCenter = fields('costCenterId costCenterDxmc percentage userId')

/** Details of an order by its kind. Legs of a journey with several flights stand in `extInfo`, as JSON text. */
export const flightDetails: Fields = {
  ...fields(`
    passengerName passengerMobile idNumber idType email cname cabin takeoffPort landingPort takeoffPortName landingPortName
    fromTerminal toTerminal fromCity toCity planeType takeoffTime landingTime hasMeal stopoverCity shareFlag shareAirlineName
    shareFlightNum finallyPrice fuelPrice airportPrice isBuyInsure isCostShare ifInternational|isInternational
  `),
  legIds: anything,
  extra: anything,
  extInfo: perhapsText(fields('key value')),
}

const hotelDetails = {
  ...fields(`
    orderId hotelId hotelName hotelPhone roomTypeId productId productType roomName bedType breakfastDesc cname sellChannels source
    hotelRoomType checkinDate checkoutDate endDate cancelRule canCancel totalAmount isCostShare isChummage
    bookedName bookedPhone contactName contactPhone contactEmail emergencyResaon
  `),
  checkiners: inOrder(fields('checkinerName checkinerPhone idNumber costPercentage')),
}

const trainDetails = {
  ...fields(`
    departureStationName arrivalStationName departureCityName takeoffPort landingPort takeoffTime landingTime trainNum lastTimeText
    orderStatus finallyPrice userCnNameMobile bookedName bookedPhone contactName contactPhone contactEmail emergencyResaon
    isCostShare
  `),
  passengerList: inOrder(fields('userCnName|userName mobilePhone idNumber|idCard seatNo')),
}

/** One ticket of one traveller. Its change and its refund are orders of their own. */
export const flightOrder = {
  ...fields(`
    id orderNum orignalNum ticketNum returnNum orderType typeId changeOrderId refundOrderId toPrivateBillType applyId travelApplyNum
    userId replaceUserId passengerName cid source orderStatus ticketStatus aprvStatus comfirmStatus comfirmReason corpPayType
    corpPersonType isInternational isEmergency flightNum airlineName startDate endDate takeoffTime dCityId dCityName aCityId
    aCityName cabinName discount chaibiaoDiscount stops stopDesc totalAmount originalPrice addFee checkChangeFee airportPrice
    fuelPrice preRefundFee createDate payLastTime dizMessage overproofReason noLowestReason noDueReason emergencyResaon
    changeReason refundReason rcExplain refundRcExplain remark reason travelType travelTypeId costItemID userCnName phone
    isCostShare changePolicy refundPolicy backPolicy signPolicy luggagePolicy
  `),
  originalOrderCreate: fields('id'),
  billCostCenters: orderCostCenter,
  orderCreateDetails: attribution,
  orderData: text(flightDetails),
}

/** What whoever approves an order is told besides. */
export const forApprovers = fields('passengerCompName submitCompanyName checkRefundFee')

/** An order of any kind, with all that its pages show. */
export const anyOrder = {
  ...flightOrder,
  ...forApprovers,
  ...fields(`
    replaceRankId idNumber passengerMobile alipayType reimburseType payStatus amountTax comPayAmount personPayAmount personPaymentFee
    liveCount overApprovalFlg refundType refundDate refundDayCount happenedFee orgOrderStatus sellChannels hotelId hotelName address
    baiduLat baiduLon startTime endTime timeDesc payLastTimeSec changeFee changeRefundFee
  `),
  // What a change has cost is told beside the first price.
  originalOrderCreate: fields('id totalAmount'),
  orderCreateDetails: { ...attribution, ...fields('hotelRoomType hourRoomStartTime hourRoomEndTime') },
  orderData: text({ ...flightDetails, ...hotelDetails, ...trainDetails }),
}
