/*
 * Describes the answers about company cars, from the rules and settings that limit their use to
 * booking a car and looking at the rides. The wrapping differs from path to path: some answers are
 * in an envelope, some are paged and some are bare. For the settings by type the envelope is
 * outermost and perhapsText applies to what is inside it, so the two can't be swapped.
 */
import { envelope, fields, inOrder, page, perhapsText, sometimes, type Answers } from './notation.ts'

/**
 * What the list of rides and a single ride have in common. Both spread it and add their own names:
 * bookedId, requestTime, startName and endName stand under fields in the list but under sometimes
 * in the single ride, which is why they aren't part of this set.
 */
const ride = fields('orderNum orderStatus passengerName totalFee')

/** Company cars: what may be used, and the rides that were booked. */
export const cars: Answers = {
  '/travel/travelApply/getCarRequlationList': envelope(
    fields(`
      cid vehicleType vehiclePolicyCode vehiclePolicyName isSelCarType availableDateType availableStartTime
      availableEndTime dailyCity dailyCitys allowedCity location dailyUseLimit name`),
  ),
  '/travel/travelCarConfig/getTravelCarConfigList': page(
    fields(`
      id scenarioId scenarioName remark singleTransactionLimit travelVehicleUsageLimit limitTimes isSelCarType`),
  ),
  '/travel/car/getCarConfigByOptType': envelope(perhapsText({ data: fields('id name value') })),
  // Who doesn't choose rides with the first.
  '/travel/car/getSourcesCar': envelope(
    inOrder({ ...fields('sourceCode sourceName isTips'), tipsData: fields('title data') }),
  ),
  '/travel/travelmanagement/parameterslist': fields('id paramValue value'),
  '/travel/citymanage/loadCategory': fields('categoryid categoryname'),

  '/travel/travelApply/judgeEvectionCarApply': fields('code message'),
  '/travel/travelApply/openapi/createApplyNew': fields('code message'),
  '/travel/car/bookCar': envelope('value'),
  '/travel/car/getCarOrderByApplyId': fields('passengerId orderServiceType totalFee'),
  '/travel/car/getCarUsedTripCountByApplyId': 'value',
  '/travel/car/carList': page(inOrder({ ...ride, ...fields('bookedId requestTime startName endName') })),
  '/travel/car/orderInfo': envelope({
    ...ride,
    ...fields('id consumeConfirmFlag'),
    ...sometimes(`
      bookedId requestTime startName endName createDate applyType applyId travelApplyNum passengerMobile contactName
      contactMobile driverPhone remark`),
  }),
  '/travel/car/goSouOrderInfo': envelope(fields('url')),
}
