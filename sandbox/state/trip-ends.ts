import { memory } from './platform.ts'

/** What a trip was really like, as whoever filed it has confirmed. */
export interface TripEnd {
  startTime: string
  endTime: string
  realWork: number
  isCar: number
  isTrafficCar: number
  isWorkMeal: number
}

/** By application. */
export const tripEndsOf = memory(() => new Map<string, TripEnd>())
