import type { Id } from './common'

/** When, where and how often a company lets people ride. */
export interface CarRule {
  id?: Id
  name?: string
  /** The same, in some companies. */
  vehicleType?: string
  vehiclePolicyCode?: Id
  vehiclePolicyName?: string
  /** 1 working days, 2 holidays, else any day. */
  availableDateType?: Id
  /** Instants of which only the time of day counts. */
  availableStartTime?: Id
  availableEndTime?: Id
  /** Joined by commas. */
  dailyCity?: string
  dailyCitys?: string[] | ''
  /** 0: rides may cross cities, 1: they may not. */
  allowedCity?: Id
  location?: string
  dailyUseLimit?: Id
  /** The `vehiclePolicyCode`, as applications keep it. */
  requlationId?: Id
}

export interface CarScene {
  id: Id
  scenarioId?: Id
  scenarioName: string
  remark?: string
}

export interface CarUse {
  id?: Id
  paramValue: string
}
