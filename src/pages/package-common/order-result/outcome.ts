/*
 * Collects what the booking pages left in storage into one `Outcome` for the page of results.
 * `takeOutcome` empties the keys as it reads them and returns the shape that fits the kind of
 * order, with the flags that all kinds share. `legsOf` then unpacks the legs of a flight from the
 * order's extra information.
 */
import type { Id } from '@/api/records/common'
import type { FlightBooking } from '@/api/records/flight-booking'
import type { FlightLeg } from '@/api/records/flight'
import { readStorage, removeStorage } from '@/platform/storage'

/** What the booking pages leave for the page of results. It is read once: after a reload there is nothing to tell. */

export interface BookedTrain {
  flightdata?: {
    /** yyyyMMdd */
    startDate?: string
    startTime?: string
    arriveTime?: string
    /** HH:mm */
    lastTime?: string
    trainNo?: string
  }
  departureCityName?: string
  arrivalCityName?: string
  overproofReason?: string
}

export interface BookedStay {
  hotelName?: string
  roomName?: string
  breakfastDesc?: string
  checkinDate?: string
  startDate?: string
  checkoutDate?: string
  endDate?: string
  cancelRule?: string
  hotelPhone?: string
  productType?: string
}

/** Who stays; of a room that was given back, it stands in the order itself. */
export interface StayCreated extends Pick<
  FlightBooking,
  'passengerList' | 'billCostCenters' | 'emergencyResaon' | 'cid'
> {
  liveCount?: Id
  overproofReason?: string
  ishareCostCenter?: Id
}

/**
 * The facts of a stay may stand on the order itself or in `hotelOrderData` and `orderCreate`, so
 * whoever reads them has to reckon with both places.
 */
export interface BookedHotel extends BookedStay, StayCreated {
  corpPayType?: Id
  hotelOrderData?: BookedStay
  orderCreate?: StayCreated
}

interface Common {
  /** A ticket or a room was given back. */
  isComeFromRefund: boolean
  notVoluntaryRefund: boolean
  /** Others on the same trip still have theirs. */
  existOtherSimilarFlightOrder: boolean
  existOtherSimilarTrainOrder: boolean
  existOtherSimilarHotelOrder: boolean
}

/**
 * `type` tells the kinds apart, so checking it is what gives access to fields such as `message` or
 * `hotel`.
 */
export type Outcome = Common &
  (
    | { type: 'flight'; order?: FlightBooking; message: string; priceCompare: string }
    | { type: 'train'; order?: FlightBooking & BookedTrain; isOpenSeatBeforeBook: boolean }
    | { type: 'hotel'; order?: BookedHotel; isDifferentCity: Id; hotel: HotelPlace; filter: object }
  )

export interface HotelPlace {
  latitude?: Id
  longitude?: Id
  baiduLat?: Id
  baiduLon?: Id
}

/**
 * Reading removes the value, so a second call for the same key finds nothing. Keep what it
 * returns.
 */
function take<Value>(key: string): Value | undefined {
  const value = readStorage<Value>(key)
  removeStorage(key)
  return value
}

/**
 * Only a stored boolean `true` counts; a text "true" or a number 1 reads as not set.
 */
const isSet = (key: string): boolean => take(key) === true

/**
 * The keys of flight, train and hotel are taken whatever the type is. If only those of the current
 * kind were read, leftovers of another booking would still lie there for a later visit.
 */
export function takeOutcome(): Outcome {
  const type = take<string>('type') ?? 'flight'
  const flight = {
    order: take<FlightBooking>('flightOrderData'),
    result: take('flightOrderResult'),
    message: take<string>('flightOrderMessage') ?? '',
    priceCompare: String(take('flightBookPriceCompare') ?? ''),
  }
  const train = {
    order: take<FlightBooking & BookedTrain>('trainOrderData'),
    result: take('trainOrderResult'),
    isOpenSeatBeforeBook: isSet('isOpenSeatBeforeBook'),
  }
  const hotel = {
    order: take<BookedHotel>('hotelOrderData'),
    result: take('hotelOrderResult'),
    isDifferentCity: take<Id>('isDifferentCity') ?? 0,
  }
  const common: Common = {
    isComeFromRefund: isSet('isComeFromRefund'),
    notVoluntaryRefund: isSet('notVoluntaryRefund'),
    existOtherSimilarFlightOrder: isSet('existOtherSimilarFlightOrder'),
    existOtherSimilarTrainOrder: isSet('existOtherSimilarTrainOrder'),
    existOtherSimilarHotelOrder: isSet('existOtherSimilarHotelOrder'),
  }
  if (type === 'train') return { ...common, type, ...train }
  // Anything that is neither "train" nor "hotel" is shown as a flight, also a missing or unknown
  // type.
  if (type !== 'hotel') return { ...common, type: 'flight', ...flight }
  // The search keeps these; the next booking writes them anew.
  const [place, details] = [readStorage<HotelPlace>('hotelInfo'), readStorage<HotelPlace>('hotelDetail')]
  // A place without a longitude gets both coordinates from the hotel's details, so that latitude
  // and longitude come from one source. If the details are missing too, both are undefined.
  return {
    ...common,
    type,
    ...hotel,
    hotel: place?.longitude ? place : { ...place, latitude: details?.baiduLat, longitude: details?.baiduLon },
    filter: readStorage('hotelFilterParam') ?? {},
  }
}

/** A flight with transfers comes as JSON text. */
export function legsOf({ extInfo }: FlightBooking): { flightInfos?: FlightLeg[] } | undefined {
  // Without the entry, or with an empty value, "null" is parsed and the answer is undefined.
  const text = (extInfo ?? []).find(({ key }) => key === 'flightInfoItem')?.value
  try {
    // The text may hold a bare list of legs or an object around it. A list is wrapped, so `[a, b]`
    // becomes `{ flightInfos: [a, b] }` and callers meet one shape; text that can't be parsed
    // counts as no legs.
    const item: unknown = JSON.parse(text || 'null')
    return Array.isArray(item)
      ? { flightInfos: item }
      : ((item as { flightInfos?: FlightLeg[] }) ?? undefined)
  } catch {
    return undefined
  }
}
