import type { Id, OfUser } from './common'
import type { PushApplication } from './push'

/** An application as the pages after a trip read it. */
export interface FinishedTrip extends PushApplication {
  startCity?: string
  endCity?: string
  /** Either of them: it was changed after its approval. */
  changeReason?: string
  isChangeReason?: Id
  /** The state of the application. */
  applyState?: Id
}

/** What a trip was really like: moments as "yyyy-MM-dd HH:mm", and 1 for what the company has provided. */
export interface TripEnd {
  startTime: string
  endTime: string
  /** A car of an outside service. */
  isCar: Id
  /** A car of the company. */
  isTrafficCar: Id
  isWorkMeal: Id
}

export interface TripEndQuery extends OfUser {
  /** The first row. */
  pageNum: number
  pageSize: number
  applyType: 0
  isConfirmed: 0 | 1
  model: 'TripConfirmList'
}

export interface SentTripEnd extends TripEnd, OfUser {
  applyId: Id
  /** Days on which somebody worked. */
  realWork: number
}
