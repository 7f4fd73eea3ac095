import type { Component } from 'vue'
import type { Id } from '@/api/records/common'
import type { TextKey } from '@/locales'
import type { Route } from '@/platform/routes'
import { flightResult, type ShownFlight } from '../flight/result'
import { hotelResult, type ShownStay } from '../hotel/result'
import { recuperationResult } from '../recuperation/result'
import { trainResult, type ShownTrain } from '../train/result'

/** What the page of results shows of each kind of order. */
export interface ShownOrder {
  flight: ShownFlight
  hotel: ShownStay
  train: ShownTrain
  recuperation: ShownStay
}

export interface ResultKind<Shown> {
  /** Shows the order, as its property `order`. */
  view: Component
  list: Route
  /** What is said where others on the trip still have theirs. */
  stillBooked: TextKey
  /** Who pays for changes and refunds. */
  feeTip: TextKey
  /** The order that an address names, as after a payment. Without it such an address leads home. */
  read?(id: Id): Promise<{ order: Shown; isPaid: boolean; isPrivate: boolean; isInReview?: boolean }>
}

export const resultKinds: { [Type in keyof ShownOrder]: ResultKind<ShownOrder[Type]> } = {
  flight: flightResult,
  hotel: hotelResult,
  train: trainResult,
  recuperation: recuperationResult,
}
