/*
 * Tells the shared ordering code how a train seat is booked: what to note beforehand, whether
 * somebody must approve, what the workflow engine gets, how the order is sent, and what follows a
 * refusal or a lost answer. The functions close over one form, so the order ids that `admit` notes
 * there are the ones `arrival` reads later. A refusal leaves `sendOrder` as a thrown `Refused`,
 * whose reason `tellRefusal` takes to choose between a new login and a message with refreshed
 * seats.
 */
import httpService from '@/api'
import type { TrainBooking } from '@/api/records/train-booking'
import { refusal, Refused } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { engineModel, needsApproval } from '@/components/booking/charge/approval'
import { chargeTrace } from '@/components/booking/charge/record'
import { cityLimit } from '@/components/booking/city-limit'
import type { OrderKind } from '@/components/booking/ordering/use-ordering'
import { findTrainOrder } from '@/components/order/train/record'
import { getLan } from '@/locales'
import { pick } from '@/platform/pick'
import { billTypeTravel } from '@/utils/common'
import { startsInEngine } from '@/utils/flow/starts-in-engine'
import { modal } from '@/utils/ModalsManager'
import { forgetRailwayLogin } from '@/utils/train/railway-login'
import { added, rowsBefore } from '@/utils/sending-once'
import { withAccount } from './account'
import { refreshTrain } from './load'
import type { TrainOrderForm } from './order-form'
import { departureOf, readBooked, readLatest } from './other-orders'

/** In place of a reason: the platform gives none. */
const LOG_IN = 'log in first'

/** The company has every change approved, which only the workflow engine knows. */
export const isApprovedAlways = ({ change, settings }: TrainOrderForm): boolean =>
  !!change && settings.areChangesApproved && startsInEngine()

export const trainBooking = (form: TrainOrderForm): OrderKind<TrainBooking, TrainBooking> => ({
  billType: billTypeTravel.train,
  list: '/src/pages/package-train/train-order-list/order-list/order-list',

  async admit(order) {
    const latest = await rowsBefore(readLatest)
    // Adds to the ids that the check for collisions left here: [4] and latest rows 7 and 8 give
    // [4, 7, 8]. If `rowsBefore` yields nothing, the earlier ids go as well, so `arrival` gets no
    // list rather than an incomplete one.
    form.knownOrders = latest && [...(form.knownOrders ?? []), ...latest.map(({ id }) => id)]
    return order
  },

  // Any reason text in the order counts as an exception. That works because `toOrder` empties a
  // reason that the seat or the search doesn't ask for.
  needsApproval: ({ overproofReason, emergencyResaon }) =>
    form.cityLimit === cityLimit.needsApproval ||
    needsApproval(form, {
      isSpecial: !!overproofReason || !!emergencyResaon,
      isAlways: isApprovedAlways(form),
    }),

  engineModel: (order) => engineModelOf(order, form),

  send: (order) => sendOrder('submitTrainOrder', order, form),

  /** What is left shows in the form, while the person reads why this seat can't be had. */
  async tellRefusal(reason) {
    // Only a completed login answers 'again'. If the person leaves the login page without one, the
    // falsy result is passed on and no message is shown.
    if (reason === LOG_IN) return (await logsIn()) && 'again'
    // Starts before the alert, so seats are renewed while it is being read. A failure here is
    // swallowed, since the refusal must be shown either way.
    const current = refreshTrain(form).catch(() => {})
    await modal.showAlert(getLan('tips'), reason || getLan('services.servicesError'))
    return current
  },

  arrival: (order) =>
    added({
      among: () => readBooked(form),
      maker: 'userId',
      facts: departureOf(order),
      details: {
        // The departure alone would also fit another seat on the same train, so the full order is
        // read by its id for train, seat and charge.
        read: ({ id }) => findTrainOrder(id),
        facts: { ...rideOf(order), ...chargeTrace(order) },
      },
      known: form.knownOrders,
      // Hands back the order as sent, not the row found, which is also what `sendOrder` resolves
      // to.
      result: () => order,
    }),
})

/** By what an order is known for which train and which seat it is. */
export const rideOf = ({ trainNum, startDate, cabindata }: TrainBooking) => ({
  flightNum: trainNum,
  startDate,
  cabinName: cabindata.name,
})

/**
 * The order is spread first, so the fields named after it win, such as `isCostShare` as 1 or 0
 * instead of a boolean. `trainBooking` leaves `isAlways` at false.
 */
export const engineModelOf = (
  order: TrainBooking,
  form: TrainOrderForm,
  isAlways = false,
): Record<string, unknown> => ({
  ...engineModel(form, {
    ...order,
    isCostShare: order.isCostShare ? 1 : 0,
    billType: billTypeTravel.train,
    people: order.passengerList,
    isAlways,
    namesAll: true,
  }),
  durationOfMinutes: minutesOf(form.train.lastTime),
  overproofReason: order.overproofReason,
  cabinName: order.cabindata.name,
})

/**
 * '05:33' gives 5 * 60 + 33 = 333. A missing part counts as 0, and hours may exceed 24: '26:10'
 * gives 1570.
 */
const minutesOf = (lastTime: string): number => {
  const [hours = 0, minutes = 0] = lastTime.split(':').map(Number)
  return hours * 60 + minutes
}

export async function sendOrder(
  call: 'submitTrainOrder' | 'submitChangeTrainOrder',
  order: TrainBooking,
  { attachmentData }: TrainOrderForm,
): Promise<TrainBooking> {
  const pictureData = attachmentData.flatMap(({ base64Content }) => base64Content ?? [])
  // With no pictures the length 0 is spread, which adds nothing, so the field is absent rather
  // than an empty list.
  const sent = { ...(await withAccount(order)), ...(pictureData.length && { pictureData }) }
  const answer = await httpService[call](sent)
  // Code -1 is looked at first, so a lost login keeps its own reason whatever text came with it.
  const reason = codeIs(answer, -1) ? LOG_IN : refusal(call, answer)
  // Only undefined means accepted. An empty reason is thrown too, and `tellRefusal` has a general
  // text for it.
  if (reason !== undefined) throw new Refused(reason)
  return order
}

/** The railway has forgotten the person meanwhile. Whoever logs in again goes on where he was. */
function logsIn(): Promise<boolean | undefined> {
  forgetRailwayLogin()
  return pick<boolean>('/src/pages/package-train/train-account-verify/train-account-verify')
}
