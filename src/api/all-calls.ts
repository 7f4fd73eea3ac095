import { travelApplyService } from './old-travel/apply'
import { approvalService } from './old-travel/approval'
import { baseService } from './old-travel/base'
import { carService } from './old-travel/car'
import { checkPriceService } from './old-travel/check-price'
import { costConfirmService } from './old-travel/cost-confirm'
import { feedbackService } from './old-travel/feedback'
import { flightService } from './old-travel/flight'
import { flightOrderService } from './old-travel/flight-order'
import { homeMessageService } from './old-travel/home'
import { hotelService } from './old-travel/hotel'
import { hotelDetailService } from './old-travel/hotel-detail'
import { informationService } from './old-travel/information'
import { loginService } from './old-travel/login'
import { onsiteService } from './old-travel/onsite'
import { orderService } from './old-travel/order'
import { parameterService } from './old-travel/parameter'
import { payService } from './old-travel/pay'
import { personalPayService } from './old-travel/personal-pay'
import { qarnService } from './old-travel/qarn'
import { recuperationService } from './old-travel/recuperation'
import { registerService } from './old-travel/register'
import { reimburseService } from './old-travel/reimburse'
import { rtqService } from './old-travel/rtq'
import { subsidyService } from './old-travel/subsidy'
import { teamBuildingService } from './old-travel/team-building'
import { travelConfirmService } from './old-travel/travel-confirm'
import { trainService } from './old-travel/train'
import { tripService } from './old-travel/trip'

/**
 * Every call of the platform by its name. `old-travel` holds a table for each area of the server, `records` what the
 * calls take and give. Where two areas share a name, the later one answers.
 */
export const allCalls = {
  ...baseService,
  ...loginService,
  ...flightService,
  ...travelApplyService,
  ...approvalService,
  ...hotelService,
  ...trainService,
  ...parameterService,
  ...tripService,
  ...homeMessageService,
  ...orderService,
  ...subsidyService,
  ...costConfirmService,
  ...carService,
  ...teamBuildingService,
  ...hotelDetailService,
  ...flightOrderService,
  ...travelConfirmService,
  ...rtqService,
  ...qarnService,
  ...reimburseService,
  ...payService,
  ...checkPriceService,
  ...personalPayService,
  ...onsiteService,
  ...registerService,
  ...informationService,
  ...recuperationService,
  ...feedbackService,
}
