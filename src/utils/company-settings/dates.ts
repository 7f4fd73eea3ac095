import { asText, asWholeNumber, isTrueInAnyCase } from '../settings'

/** Days of bookings are bound to those of their application. Without it nothing below counts. */
export const datesAreBound = ['APPLY_STRONGLY_RELATE', isTrueInAnyCase] as const

/** A kind's own rule; cars have the one without an ending. */
const rule = <const Ending extends '' | '_FLIGHT' | '_HOTEL' | '_TRAIN' | '_SUBSIDY'>(ending: Ending) =>
  ({
    isBound: datesAreBound,
    /** Other days: 2 forbids them, 1 asks about them, anything else lets them pass. */
    control: [`APPLY_STRONGLY_RELATE_CONTROL${ending}`, asText],
    /** So many days before the trip, … */
    daysBefore: [`APPLY_ADVANCE_DAY${ending}`, asWholeNumber],
    /** … and after it, still belong to it; none where a company doesn't say. */
    daysAfter: [`APPLY_BACK_DAY${ending}`, asWholeNumber],
  }) as const

export const dateRules = {
  flight: rule('_FLIGHT'),
  hotel: rule('_HOTEL'),
  train: rule('_TRAIN'),
  useCar: rule(''),
  subsidy: rule('_SUBSIDY'),
}
