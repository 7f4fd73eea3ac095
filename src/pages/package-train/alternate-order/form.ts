/*
 * Carries an order for the waiting list from chosen trains to a sent request. newWaitForm builds
 * the form, loadWait fills it, waitSteps lists the checks before sending, toWait turns the form
 * into the request, and waitKind sends it and finds it again if no answer came. The wishes stay
 * sorted by departure, and several functions rely on the first being the earliest. The same facts,
 * tickets and passenger names, serve to spot an earlier order and to recognise one just sent.
 */
import type { Chance, CreatedWait, NewWait } from '@/api/records/waitlist'
import type { TrainSearch } from '@/api/records/train-booking'
import { read, write } from '@/api/read'
import { Refused } from '@/api/refusal'
import { chargeParameters, newCharge, type ChargedForm } from '@/components/booking/charge/charged-form'
import { knownCityLimit, loadCharge } from '@/components/booking/charge/load'
import { namePapers } from '@/components/booking/papers'
import { chargeToRecord } from '@/components/booking/charge/record'
import { fundSteps } from '@/components/booking/charge/steps'
import type { Decide } from '@/components/booking/ordering/conflicts'
import type { OrderKind } from '@/components/booking/ordering/use-ordering'
import { placeOf } from '@/components/booking/search-form/use-route-search'
import type { Step } from '@/components/form/checks'
import { getLan } from '@/locales'
import { billTypeTravel } from '@/utils/common'
import { accMul } from '@/utils/commonUtil'
import { formatNumber } from '@/utils/money'
import { trainsAreOpen } from '@/utils/company-settings/who-may-book'
import { readSettings, unset, type Settings } from '@/utils/settings'
import { compare } from '@/utils/compare-stored'
import { retryWithLoading } from '@/utils/retry-once'
import { added } from '@/utils/sending-once'
import { risksAnother } from '@/utils/unheard'
import { deadlinesFor } from '../alternate/deadlines'
import { bookedBy, findWait, isIn, listWaits, waitStatus } from '../alternate/waiting'
import { departureOf, toWish, type Wished } from '../alternate/wishes'
import { wishesCollide } from '../train-order/other-orders'
import { trainSteps } from '../train-order/steps'

const parameters = {
  ...chargeParameters,
  isOpen: trainsAreOpen,
} as const

/** An order for a place on the waiting list while a person works on it. */
export interface WaitForm extends ChargedForm {
  settings: Settings<typeof parameters>
  search: TrainSearch
  /** The first to leave leads: through its supplier everything is booked. */
  wishes: Wished[]
  /** How long before that the railway stops looking. */
  deadline?: string
  /** A ticket without a seat will do. */
  takesStanding: boolean
  chances: Chance[]
}

/**
 * `settings` start out unset, and the chances empty, until loadWait has run.
 */
export function newWaitForm(wishes: readonly Wished[], search: TrainSearch): WaitForm {
  // Each departure is worked out once and kept under its wish, as sorting asks for it repeatedly.
  // The sort looks up the same objects, so they mustn't be copied in between.
  const departures = new Map(wishes.map((wish) => [wish, departureOf(toWish(wish))]))
  return {
    ...newCharge({ travellers: search.passengers, application: search.applyOrder }),
    settings: unset(parameters),
    search,
    wishes: wishes.toSorted((a, b) => departures.get(a)!.localeCompare(departures.get(b)!)),
    takesStanding: false,
    chances: [],
  }
}

/**
 * Keeps the order of the wishes, so the first ticket is the earliest one.
 */
export const ticketsOf = ({ wishes }: WaitForm) => wishes.map(toWish)
/** Only one wish comes true: the dearest is paid for beforehand. */
export const dearestOf = ({ wishes }: WaitForm): number =>
  Math.max(...wishes.map(({ seat }) => formatNumber(seat.price)))
/**
 * Undefined if there are no wishes.
 */
const sourceOf = ({ wishes }: WaitForm): string | undefined => wishes[0]?.seat.source

/**
 * Waits for the charge and the papers, but not for the chances, which arrive in the form later.
 */
export async function loadWait(form: WaitForm): Promise<void> {
  const { from, to, isBookOther } = form.search
  const trip = { from: placeOf(from, 'train'), to: placeOf(to, 'train'), isBookOther }
  await loadCharge(form, { kind: 'train', ...trip, settings: () => readSettings(parameters) }, [
    () => namePapers(form),
  ])
  // The form shows without it.
  void readChances(form).catch(() => {})
}

async function readChances(form: WaitForm): Promise<void> {
  const question = { ...bookedBy(form.userInfo), source: sourceOf(form), tickets: ticketsOf(form) }
  // No answer becomes an empty list, so `chances` can always be walked through.
  form.chances = (await read.getHbOrderSuccessRate(question)) ?? []
}

// ---- before it is sent ----

/** One that was chosen yesterday may be over. */
const lacksDeadline: Step<WaitForm> = (form) =>
  !deadlinesFor(ticketsOf(form).map(departureOf)).some(({ key }) => key === form.deadline) && {
    text: getLan('alternateOrder.exchangeTimeNoEmpty'),
    field: 'deadline',
  }

/** For a place on the list nobody can agree to other cities. */
const leadsElsewhere: Step<WaitForm> = async (form) =>
  (await knownCityLimit(form)) > 0 && { text: '候补车票须在申请单的城市范围内' }

/**
 * Shared by the question about a double order and by waitKind, so both lead to the same page.
 */
const list = '/src/pages/package-train/alternate-order-list/alternate-order-list'

/** The list may leave out seats and amounts. */
async function readWaits({ userInfo }: WaitForm, ...states: number[]) {
  // Filtered before the details are read, as each wait costs a request of its own. If one of these
  // fails, the whole reading does.
  const waits = (await listWaits(userInfo)).filter((order) => isIn(order, ...states))
  // The id comes last, so the one from the list stands, whatever the details hold.
  return Promise.all(waits.map(async ({ hbOrderId: id }) => ({ ...(await findWait(id)), id })))
}

/** By these a platform's waits are known again. */
const factsOf = ({ tickets, passengers }: NewWait) => ({
  tickets: tickets.map(({ trainNum, trainDate, cabinName }) => ({ trainNum, trainDate, cabinName })),
  passengers: passengers.map(({ passengerName }) => ({ passengerName })),
})

/**
 * The phone may have closed the app while the first one waited for its word, or just after it. Both would be paid for, and
 * either may come true.
 */
const areWaitingAlready: Step<WaitForm> = async (form) => {
  // Taken from the request that would be sent, so the comparison sees the same values as the
  // platform will.
  const { tickets, passengers } = factsOf(toWait(form))
  // Anything but a clear 'other' counts as a match, so a doubtful case leads to the question.
  // Missing or empty lists match nothing.
  const isThere = <Sent>(all: readonly Sent[] = [], stored: readonly object[] = []) =>
    all.some((sent) => stored.some((one) => compare(one, sent) !== 'other'))
  const open = await retryWithLoading(() => readWaits(form, waitStatus.unconfirmed, waitStatus.waiting))
  // One shared train and one shared traveller within the same wait are enough. If A and B wait for
  // two trains, a new order of B for one of them and a third is asked about; an order of C for the
  // same trains isn't.
  if (!open.some((wait) => isThere(tickets, wait.tickets) && isThere(passengers, wait.passengers)))
    return undefined
  const question = '乘车人已有相同车次的候补订单。请先查看订单，以免重复候补和付款。'
  // Whoever wants to go on yields false, which lets the step pass. Otherwise 'told' stops it
  // without another message, since the question has already been shown.
  return !(await risksAnother({ name: '订单', list }, '仍要提交', question)) && 'told'
}

export const waitSteps = (decide: Decide): Step<WaitForm>[] => [
  leadsElsewhere,
  ...trainSteps,
  lacksDeadline,
  areWaitingAlready,
  (form) => wishesCollide(ticketsOf(form), form.travelApplyUsers, decide),
  ...fundSteps<WaitForm>({
    kind: 'train',
    // Two trains on one day give a single date.
    datesOf: (form) => [...new Set(ticketsOf(form).map(({ trainDate }) => trainDate))],
    // With seats at 80 and 120 and two travellers this is 240: one wish at most comes true, but
    // for everybody.
    priceOf: (form) => accMul(dearestOf(form), form.travelApplyUsers.length),
    sourceOf,
  }),
]

// ---- sending ----

export function toWait(form: WaitForm): NewWait {
  // Also called by areWaitingAlready before all is checked, so it must cope with a form that has
  // no application or deadline yet.
  const { application, userInfo, deadline = '', takesStanding, travelApplyUsers } = form
  // Reduced to the three fields the request carries. Each passenger gets this same list.
  const billCostCenters = chargeToRecord(form).billCostCenters.map(
    ({ costCenterId, costCenterDxmc, percentage }) => ({ costCenterId, costCenterDxmc, percentage }),
  )
  return {
    ...bookedBy(userInfo),
    applyNum: application?.travelApplyNum,
    applyReason: application?.reason,
    source: sourceOf(form),
    ifRceiveWSeat: takesStanding ? 1 : 0,
    realizeLimitTimeType: deadline,
    userCnName: userInfo?.userCnName,
    userCnNameMobile: userInfo?.mobilePhone,
    tickets: ticketsOf(form),
    passengers: travelApplyUsers.map(({ userId, userCnName, mobilePhone, idNumber }) => ({
      userId,
      passengerName: userCnName,
      passengerMobile: mobilePhone,
      idNumber,
      billCostCenters,
    })),
  }
}

/**
 * `order` below is what toWait made; the form itself is only needed again to read the waits of its
 * user.
 */
export const waitKind = (form: WaitForm): OrderKind<NewWait, CreatedWait> => ({
  billType: billTypeTravel.trainAlternate,
  list,
  // Passed on unchanged: the checks have been made in waitSteps.
  admit: async (order) => order,
  needsApproval: () => false,
  engineModel: () => ({}),
  async send(order) {
    // The answer is a list. Its first entry stands for the whole order, and without a number there
    // it counts as refused.
    const all = (await write.createHbOrder(order)) ?? []
    const [created] = all
    if (!created?.orderNum) throw new Refused(getLan('services.operateError'))
    // The largest amount is taken, not the sum. Amounts of '120', '80' and null give 120, as what
    // can't be read counts as 0.
    return { ...created, prepayAmount: Math.max(...all.map(({ prepayAmount }) => Number(prepayAmount) || 0)) }
  },
  // Tells whether an order has arrived although its answer was lost, by comparing it with the
  // user's waits.
  arrival: (order) =>
    added({
      maker: null,
      facts: factsOf(order),
      details: {
        facts: { realizeLimitTimeType: order.realizeLimitTimeType, ifRceiveWSeat: order.ifRceiveWSeat },
      },
      // Only unconfirmed waits are looked through here, whereas areWaitingAlready also considers
      // those that are already waiting.
      among: () => readWaits(form, waitStatus.unconfirmed),
      result: ({ orderNum, prepayAmount, lostTime }) => ({ orderNum, prepayAmount, lostTime }),
    }),
})
