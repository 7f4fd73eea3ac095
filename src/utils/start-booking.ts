import { sysConfigTravel } from '@env/index'
import httpService from '@/api'
import type { TravelApply, Traveller } from '@/api/records/application'
import type { CarApply } from '@/api/records/car'
import type { CarSource } from '@/api/records/choices'
import { refusal } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { emit } from '@/platform/events'
import { pageNav, preload } from '@/platform/navigation'
import { loginContext } from '@/session'
import type { Bookable } from './application-kinds'
import { readToBook } from './application-to-book'
import { bookRide } from './book-ride'
import { readCarRules, ruleOf } from './car-rules'
import { applyType } from './common'
import { isNullOrUndefined, looseEqual } from './commonUtil'
import { cardRules, objectionToBooking, tripRules } from './gates/booking-rules'
import { refuse } from './gates/gate'
import { useCarCheckTime } from './gates/booking-dates'
import { hotlineText } from './hotline'
import { readOwnRank } from './login/login-context'
import { modal, withLoading } from './ModalsManager'
import { otherHotels } from '@/utils/company-settings/who-may-book'
import { flightReminder, hotelReminder, ticketsAreKept, trainReminder } from '@/utils/company-settings/orders'
import { readSettings } from './settings'

/** The start of every new booking, with what is checked before it and what the company wants people to be told. */

/** `fastBook`: what the search pages find filled in. */
export interface QuickBooking {
  /** What it is booked against. */
  travelApply: TravelApply
  passengers?: Traveller[]
  /** The way back of an order: nothing but the day is open. */
  isReturnBtn?: boolean
  forbiddenPassenger?: boolean
  selectPassenger?: boolean
  /** Of several suppliers of cars the traveller chooses one; else the first is taken. */
  choosesSupplier?: boolean
  /** For the list of applications for cars, where a car is called and nothing else: see `Ride`. */
  isUnannounced?: boolean
  /** The day proposed, in milliseconds, after the page's own rule has been asked about it. */
  setDate?: <Page>(
    checker: { checkInRange(day: string, page: Page): unknown },
    page: Page,
  ) => number | Promise<number>
}

/** Starts a booking of this kind, against an application or without one. */
export async function startBooking(kind: Bookable, booking?: QuickBooking): Promise<void> {
  // The page comes while the platform is asked.
  if (kind !== 'useCar') preload(searchPages[kind])?.catch(() => {})
  if (!booking) return starts[kind]()
  const travelApply = await admitted(booking.travelApply, kind, cardRules)
  if (!travelApply) return
  await starts[kind]({ ...booking, travelApply })
}

/** The application as it stands by now; undefined after a word about why nothing can be booked for it. */
export async function admitted(
  row: TravelApply,
  kind: Bookable,
  rules = tripRules,
): Promise<TravelApply | undefined> {
  const application = await withLoading(readToBook(row, kind))
  const wish = { kind, application, people: application.travelApplyUsers ?? [] }
  const refused = await withLoading(objectionToBooking(wish, rules))
  if (!refused) return application
  // Changed on another phone, it may still stand as it was on the card from which it began.
  emit('refreshApplyOrderList')
  return void refuse({ button: getLan('iKnow'), ...refused })
}

const starts: Record<Bookable, (booking?: QuickBooking) => Promise<void>> = {
  flight: startFlight,
  train: startTrain,
  hotel: startHotel,
  useCar: startCar,
  recuperation: (booking) => open('recuperation', booking),
}

const searchPages = {
  flight: '/src/pages/package-flight/book-flight/book-flight',
  train: '/src/pages/package-train/book-train/book-train',
  hotel: '/src/pages/package-hotel/book-hotel/book-hotel',
  recuperation: '/src/pages/package-recuperation/product-list/product-list',
} as const

function open(kind: keyof typeof searchPages, booking?: QuickBooking): Promise<void> {
  const isNational = codeIs(booking?.travelApply.applyType, applyType.international)
  const params = booking && { fastBook: { isFastBook: true, isNational, ...booking } }
  return pageNav.navigateTo({ url: searchPages[kind], params })
}

/** True once it has been read. Whoever goes back instead doesn't book. */
async function remind(lines: readonly string[]): Promise<boolean> {
  const text = lines.join('\n')
  const { isDismissed } = await modal.showAlert(getLan('tips'), text, { confirmText: getLan('iKnow') })
  return !isDismissed
}

/** Paper tickets that somebody fetches himself can't be reimbursed by the company. */
const remindOfTickets = (): Promise<boolean> =>
  remind([
    getLan('notPickTicket.notPickTicketTip'),
    getLan('notPickTicket.servicePhone') + hotlineText(getLan('or')),
  ])

async function startFlight(booking?: QuickBooking): Promise<void> {
  const { isReminding, areTicketsKept } = await withLoading(
    readSettings({
      isReminding: flightReminder,
      areTicketsKept: ticketsAreKept,
    }),
  )
  if (isReminding && !areTicketsKept && !(await remindOfTickets())) return
  await open('flight', booking)
}

async function startTrain(booking?: QuickBooking): Promise<void> {
  const { isReminding, areTicketsKept } = await withLoading(
    readSettings({
      isReminding: trainReminder,
      areTicketsKept: ticketsAreKept,
    }),
  )
  if (isReminding) {
    const rules = areTicketsKept
      ? getLan<string[]>(sysConfigTravel.hasOwnTrainRules ? 'home.trainUseRule_dv' : 'home.trainUseRule', [])
      : sysConfigTravel.hasOwnTrainRules && getLan<string[]>('home.trainUseRule_12306', [])
    if (!(await (rules ? remind(rules) : remindOfTickets()))) return
  }
  await open('train', booking)
}

async function startHotel(booking?: QuickBooking): Promise<void> {
  const { isElsewhere, isReminding } = await withLoading(
    readSettings({
      isElsewhere: otherHotels,
      isReminding: hotelReminder,
    }),
  )
  if (isElsewhere) return
  if (isReminding && !(await remind(getLan<string[]>('home.hotelUseRule', [])))) return
  await open('hotel', booking)
}

async function startCar({
  travelApply,
  passengers = [],
  choosesSupplier,
  isUnannounced,
}: Partial<QuickBooking> = {}): Promise<void> {
  if (travelApply && !(await useCarCheckTime(travelApply))) return
  const source = await findSupplier(choosesSupplier)
  if (!source) return
  const riders = travelApply?.travelApplyUsers ?? []
  const rider =
    riders.find(({ userId }) => passengers.some((one) => looseEqual(one.userId, userId))) ??
    (riders.length === 1 ? riders[0] : undefined)
  if (!travelApply) {
    if (!(await withLoading(isApplicationNeeded()))) return bookRide(source)
  } else if (rider && codeIs(travelApply.applyType, applyType.car)) {
    // Where nothing is left to ask, nobody is held up by a page.
    const rule = ruleOf(travelApply as CarApply, await withLoading(readCarRules()))
    if (!codeIs(rule?.isSelCarType, 1))
      return bookRide(source, { application: travelApply, rider, isUnannounced }, rule)
  }
  const query = { source: source.sourceCode, applyId: travelApply?.id, riderId: rider?.userId }
  const known = Object.entries(query).flatMap(([name, value]) =>
    isNullOrUndefined(value) ? [] : `${name}=${encodeURIComponent(value!)}`,
  )
  await pageNav.navigateTo({
    url: `/src/pages/package-car/use-car/use-car?${known.join('&')}`,
    params: { carSource: source, travelApply },
  })
}

/** Undefined when there is none, or the person thought better of it. */
async function findSupplier(isAsked = false): Promise<CarSource | undefined> {
  const answer = await withLoading(httpService.getSourcesCar({ cid: loginContext().loginOrgId }))
  const reason = refusal('getSourcesCar', answer)
  const sources: CarSource[] = Array.isArray(answer.data) ? answer.data : []
  if (!sources.length) return void refuse({ text: reason || '暂无资源' })
  const source = isAsked && sources.length > 1 ? await chooseSupplier(sources) : sources[0]
  if (!source || !codeIs(source.isTips, 1)) return source
  const { title = getLan('tips'), data: rules = [] } = source.tipsData ?? {}
  // Its rules may be a reason to ride with another one.
  const { confirm } = await modal.showConfirm(title, rules.join('\n'))
  return confirm ? source : undefined
}

/** Some clients let everybody ride without one, all others only those of the highest ranks. */
async function isApplicationNeeded(): Promise<boolean> {
  if (!sysConfigTravel.isUseCarNeedTravelApply) return false
  return !codeIs((await readOwnRank())?.isApplyRelation, 0)
}

async function chooseSupplier(sources: CarSource[]): Promise<CarSource | undefined> {
  const itemList = sources.map(({ sourceName = '' }) => sourceName)
  return sources[await modal.showActionSheet({ title: getLan('carApply.pleaseSelectSource'), itemList })]
}
