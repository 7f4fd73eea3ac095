import type { TravelApplyBill } from './application'
import type { Id, InCompany } from './common'

/** When, where and how often a company lets people ride. */
export interface CarRule {
  id?: Id
  name?: string
  vehiclePolicyName?: string
  /** 1 working days, 2 holidays, else any day. */
  availableDateType?: Id
  /** Instants of which only the time of day counts. */
  availableStartTime?: Id
  availableEndTime?: Id
  /** In which cities people may ride; none are named where all are open. */
  dailyCitys?: string[]
  /** 0: rides may cross cities, 1: they may not. */
  allowedCity?: Id
  location?: string
  dailyUseLimit?: Id | null
  /** 1: whoever rides chooses the models of cars that may come. */
  isSelCarType?: Id
  requlationId?: Id
}

export interface CarScene {
  id: Id
  scenarioId?: Id
  scenarioName: string
  remark?: string
  code?: Id
  quotaMapping?: unknown
  /** What one ride may cost, what all rides of an application may cost together, and how many there may be. */
  singleTransactionLimit?: Id
  travelVehicleUsageLimit?: Id
  limitTimes?: Id | null
  /** 1: whoever rides chooses the models of cars that may come. */
  isSelCarType?: Id
}

export interface CarUse {
  id?: Id
  paramValue: string
}

/** An application for a car. `startVillage` and `endVillage` are the exact places. */
export interface CarApply extends TravelApplyBill {
  /** From when to when on each day, "HH:mm". */
  startTime?: string
  endTime?: string
  requlationId?: Id
  requlationName?: string
  startLng?: Id
  startLat?: Id
  endLng?: Id
  endLat?: Id
  travelSubApplyList?: unknown[]
}

/** A ride as its supplier has reported it. */
export interface CarOrder {
  id: Id
  orderNum: string
  orderStatus?: Id
  /** When it was called: "yyyy-MM-dd HH:mm:ss", from some suppliers without the blank. */
  requestTime?: string
  startName?: string
  endName?: string
  passengerId?: Id
  passengerName?: string
  passengerMobile?: string
  totalFee?: Id
  /** Who called it. */
  bookedId?: Id
  /** The scene under which it was called. */
  orderServiceType?: Id
  createDate?: string
  /** 1: it belongs to an application for a car, else to one for a trip. */
  applyType?: Id
  applyId?: Id
  travelApplyNum?: string
  contactName?: string
  contactMobile?: string
  driverPhone?: string
  remark?: string
  consumeConfirmFlag?: Id
}

export interface CarOrderQuery extends InCompany {
  /** The first row, from 0. */
  pageNum: number
  pageSize: number
  passengerId: Id
  startDate: string
  endDate: string
  requestTime: string
}

export interface RidesOfApplication extends InCompany {
  applyId: Id
  passengerId: Id
}

/** What a supplier learns of a ride before its page opens. */
export interface CarBooking extends InCompany {
  cname?: string
  phone?: string
  userName?: string
  userId?: Id
  carCallBackVO: ''
  route: ''
  carType: 0
  source: Id
  applyType: Id
  travelApplyNum: string
  applyStartDate?: string
  applyEndDate?: string
  regulationId?: Id
  requlationName?: string
  tripPurpose?: Id
  rideTypes?: Id[]
}
