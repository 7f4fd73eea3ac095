/*
 * Holds the checks that a booking passes before it is ordered, in the order in which they are
 * listed. A step returns a refusal, or undefined to let the form through. `collidesWithOrders`
 * also leaves the ids of colliding orders on the form, to which the later admission adds.
 */
import { hasBannedWords } from '@/components/booking/ordering/remark'
import { objectionToReasons } from '@/components/booking/reasons/order-reasons'
import { read } from '@/api/read'
import { lackPapers } from '@/components/application/steps'
import { areCitiesOutside, chargeSteps, fundSteps } from '@/components/booking/charge/steps'
import { conflictsIn, objectionToConflicts, type Decide } from '@/components/booking/ordering/conflicts'
import { isSpecialReason } from '@/components/booking/reasons/reason-text'
import type { Refusal, Step } from '@/components/form/checks'
import { lackPassportData } from '@/components/flight/passports'
import { getLan, textsOf } from '@/locales'
import { accAdd, accMul } from '@/utils/commonUtil'
import { seatTotal } from '@/utils/flight/amounts'
import { withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import type { FlightOrderForm } from './order-form'
import { toOrder, type FlightOrderBill } from './record'
import { reasonRows } from './rows'

type FlightStep = Step<FlightOrderForm>
const tip = textsOf('flight_order.tipsMessage')

/** What one traveller pays, the insurance included: what the company's money is held against. */
export const priceOf = ({ cabin, flight, isInter, isInsured, insurance }: FlightOrderForm): number =>
  accAdd(seatTotal(cabin, flight, isInter), isInsured ? insurance?.totalAmount : 0)
/**
 * A seat total of 800 with insurance of 30 makes 1660 for two travellers.
 */
export const priceOfAll = (form: FlightOrderForm): number =>
  accMul(priceOf(form), form.travelApplyUsers.length)

export const lacksReasons: FlightStep = (form) => objectionToReasons(reasonRows, form)

/** Some companies let people exceed the standard for special reasons, and want to see why. */
export const lacksProofOfReason: FlightStep = ({
  reasons,
  settings,
  remark,
  attachmentData,
}): Refusal | undefined => {
  // All three must hold: special reasons are allowed, proof is demanded, and the reason chosen is
  // a special one.
  const isAskedFor =
    settings.isSpecialReasonOpen && settings.isSpecialReasonProven && isSpecialReason(reasons.chaobiao)
  if (!isAskedFor) return undefined
  // A remark of blanks counts as empty. Lacking both, the person is told of both at once, though
  // the field pointed to is the remark.
  if (!remark.trim())
    return { text: tip(attachmentData.length ? 'remarkEmpty' : 'fileAndRemarkEmpty'), field: 'remark' }
  return attachmentData.length ? undefined : { text: tip('fileEmpty'), field: 'attachmentData' }
}

export const lackNumbers: FlightStep = (form) => lackPapers({ form })

/** What the travellers have booked already: to the same place, and at the same time. */
export async function readCollisions(order: FlightOrderBill) {
  // Each request is retried by itself, so a failure of the second doesn't repeat the first.
  // `conflictsIn` takes the two answers by position, so their order matters.
  const there = await retryOnce(() => read.checkFilghtCityBeforeSubmitOrder(order))
  const then = await retryOnce(() => read.checkFilghtDateBeforeSubmitOrder(order))
  return [there, then] as const
}

export const collidesWithOrders =
  (decide: Decide): FlightStep =>
  async (form) => {
    // Nobody has been turned away yet at this point, so the order is built for everybody chosen.
    const order = toOrder(form)
    const conflicts = await withLoading(async () => {
      const found = await readCollisions(order)
      // Replaces the ids instead of adding to them, so running the step again doesn't pile them
      // up. An answer without data counts as no orders.
      form.knownOrders = found.flatMap((one) => one?.data ?? []).map(({ id }) => id)
      return conflictsIn(...found, form.change?.order.id)
    }, getLan('loading'))
    // Stands outside `withLoading`, so the loading sign doesn't last while a person decides.
    return objectionToConflicts(conflicts, decide)
  }

/**
 * The reason checks need nothing but the form, so they come ahead of the collision step with its
 * two requests.
 */
export const bookingSteps = (decide: Decide): FlightStep[] => [
  areCitiesOutside,
  lackPassportData,
  ...chargeSteps,
  lacksReasons,
  lacksProofOfReason,
  lackNumbers,
  hasBannedWords,
  collidesWithOrders(decide),
  ...fundSteps<FlightOrderForm>({
    kind: 'flight',
    datesOf: ({ search }) => [search.date],
    priceOf: priceOfAll,
    sourceOf: ({ flight }) => flight.source,
  }),
]
