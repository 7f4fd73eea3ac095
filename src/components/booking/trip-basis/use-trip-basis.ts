import { shallowReactive } from 'vue'
import { read } from '@/api/read'
import type { TravelApply, Traveller } from '@/api/records/application'
import type { Rank } from '@/api/records/people'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { pick } from '@/platform/pick'
import { loginContext } from '@/session'
import { ask, type Asked } from '@/utils/asked'
import { applyState, checkCredit } from '@/utils/common'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { admitsDates, dateParameters, isTooLateFor, type DatedKind } from '@/utils/gates/booking-dates'
import { readOwnRank } from '@/utils/login/login-context'
import { modal } from '@/utils/ModalsManager'
import { isTrue, readSettings, unset } from '@/utils/settings'
import { retryOnce } from '@/utils/retry-once'
import type { QuickBooking } from '@/utils/start-booking'

const parametersOf = (kind: DatedKind) =>
  ({
    ...dateParameters(kind),
    hasCreditControl: ['CREDIT_AUDIT_CONTROL', isTrue],
    hasCitiesAbroad: ['INTERNATIONAL_TRAVEL_CONTROL', isTrue],
    /** Travellers confirm what they have used, and book nothing before that is done. */
    isOrderConfirmed: ['IS_OPEN_ORDER_CONFIRM', isTrue],
    isLockedUntilConfirmed: ['IS_OPEN_LIMITATION_CONTROL', isTrue],
  }) as const

/** On what grounds something is booked, and for whom. */
export interface TripBasis {
  readonly kind: DatedKind
  /** The user's rank books against applications, as far as is known. */
  needsApplication: boolean
  application: TravelApply | undefined
  /** Looks round without an application; in an emergency something can be booked all the same. */
  way: 'application' | 'query' | 'emergency' | undefined
  passengers: readonly Traveller[]
  /** The way back of an order: neither the places nor the application can be changed. */
  isReturn: boolean
  hasFixedPassengers: boolean
  /** The applications are offered. */
  isChoosing: boolean
  /** The application from which the page was opened isn't in the form yet: as it is, that would say nothing true. */
  isFilling: boolean
  settings: ReturnType<typeof unset<ReturnType<typeof parametersOf>>>
  /** Reads what the form depends on, and takes over what the page was opened with. */
  start(quick?: QuickBooking): Promise<void>
  bind(application: TravelApply, quick?: Partial<QuickBooking>): Promise<void>
  /** False where an application has to be chosen first. Rejects while nobody knows whether the rank needs one. */
  hasGrounds(): Promise<boolean>
  /** Ends once all that was chosen stands in the form: whoever is quick taps the button before. */
  filledIn(): Promise<void>
  onlyQuery(): void
  emergencyQuery(): void
  choosePassengers(): Promise<void>
  /** False, with a word, when the application's time is over. */
  isOpenToBook(): boolean
  /** Whether the day can be asked about; outside the application's days the person decides. */
  admitsDay(day: string): Promise<boolean>
  /** For others, or for several. */
  isBookOther(): boolean
}

interface Page {
  kind: DatedKind
  /** So many travel on one booking. */
  most?: number
  /** Fills in what the application says of the journey. */
  onBound(application: TravelApply, quick: Partial<QuickBooking>): void | Promise<void>
  onEmergency(): void
}

const isOwn = ({ userId }: Traveller): boolean => looseEqual(userId, loginContext().userId)

export function useTripBasis({ kind, most = 5, onBound, onEmergency }: Page): TripBasis {
  let self: Traveller | undefined
  let rank: Asked<Rank | undefined>
  let filling: Promise<boolean> | undefined

  const basis: TripBasis = shallowReactive({
    kind,
    needsApplication: false,
    application: undefined,
    way: undefined,
    passengers: [],
    isReturn: false,
    hasFixedPassengers: false,
    isChoosing: false,
    isFilling: false,
    settings: unset(parametersOf(kind)),

    async start(quick) {
      basis.isFilling = !!quick?.travelApply.id
      filling = begin(quick).finally(() => (basis.isFilling = false))
      if (await filling) await basis.choosePassengers()
    },
    async bind(application, quick = {}) {
      if (await (filling = fillIn(application, quick))) await basis.choosePassengers()
    },
    filledIn: async () => void (await filling),

    async hasGrounds() {
      const relation = (await rank.known())?.isApplyRelation
      basis.needsApplication = !isNullOrUndefined(relation) && !codeIs(relation, 0)
      return !basis.needsApplication || !!basis.way
    },

    onlyQuery() {
      Object.assign(basis, { application: undefined, way: 'query' })
      travelAlone()
    },
    emergencyQuery() {
      Object.assign(basis, { application: undefined, way: 'emergency' })
      travelAlone()
      onEmergency()
    },

    async choosePassengers() {
      if (basis.hasFixedPassengers) return
      const chosen = await (basis.application ? pickOfApplication(basis.application) : pickColleagues())
      if (chosen?.length) basis.passengers = chosen
    },

    isOpenToBook() {
      const { isBound, daysAfter } = basis.settings
      const isTooLate = isBound && !!basis.application && isTooLateFor(basis.application, daysAfter)
      if (isTooLate) modal.showToast(getLan('book_flight.message.applyOverDue'), 'none', { duration: 2000 })
      return !isTooLate
    },

    async admitsDay(day) {
      if (!basis.isOpenToBook()) return false
      const { settings, application } = basis
      return admitsDates(settings, { application, dates: [day], purpose: 'search' })
    },

    isBookOther: () => basis.passengers.length !== 1 || !isOwn(basis.passengers[0]!),
  })

  // ---- filling in: both answer whether the person still has to say who travels ----

  async function begin(quick?: QuickBooking): Promise<boolean> {
    const { userId } = loginContext()
    const record = ask(() => read.getUserByIdUser({ userId }))
    rank = ask(readOwnRank)
    const [settings, user] = await Promise.all([
      retryOnce(() => readSettings(parametersOf(kind))).catch(() => basis.settings),
      record.known().catch(() => undefined),
      // The form shows without it; it is asked for again before anything is looked for.
      basis.hasGrounds().catch(() => {}),
    ])
    basis.settings = settings
    self = (user as Traveller | null | undefined) ?? undefined
    if (quick?.travelApply.id) {
      basis.isReturn = !!quick.isReturnBtn
      basis.hasFixedPassengers = !!quick.forbiddenPassenger
      return fillIn(quick.travelApply, quick)
    }
    travelAlone()
    basis.isChoosing = basis.needsApplication
    return false
  }

  async function fillIn(application: TravelApply, quick: Partial<QuickBooking>): Promise<boolean> {
    Object.assign(basis, { application, way: 'application' })
    // The user's own record says more than an application keeps of its travellers.
    const all = (application.travelApplyUsers ?? []).map((one) => (isOwn(one) ? { ...self, ...one } : one))
    await onBound(application, quick)
    // Another choice has taken its place meanwhile.
    if (basis.application !== application) return false
    if (basis.isReturn) {
      basis.passengers = all.filter((one) => !lacksCredit([one]))
      return false
    }
    const own = all.filter((one) => isOwn(one) && !lacksCredit([one]))
    basis.passengers = !own.length && all.length === 1 && !lacksCredit(all) ? all : own
    return all.length > most || lacksCredit(all) || (!!quick.selectPassenger && all.length > 1)
  }

  // ---- who travels ----

  function travelAlone(): void {
    basis.passengers = self ? [self] : []
  }

  /** While an application is in review, a company may hold back bookings for people of little credit. */
  const lacksCredit = (people: readonly Traveller[]): boolean =>
    basis.settings.hasCreditControl &&
    codeIs(basis.application?.state, applyState.inReview) &&
    people.some(({ creditFraction }) => checkCredit(creditFraction ?? 0))

  const pickOfApplication = ({ id, state, openBookFlight, travelApplyUsers = [] }: TravelApply) =>
    pick<Traveller[]>('/src/pages/package-common/passenger-select/passenger-select', {
      source: '',
      orderType: kind,
      openBookFlight,
      travelApplyId: id,
      canSelectMaxCount: most,
      state,
      showList: basis.isReturn ? travelApplyUsers.map(({ userId }) => userId) : [],
      passengers: [...basis.passengers],
    })

  const pickColleagues = () =>
    pick<Traveller[]>('/src/pages/package-common/select-traveler/select-traveler', {
      fromPage: `${kind}Book`,
      showSameRank: true,
      canSelectMaxCount: most,
      isEmergency: basis.way === 'emergency',
      defaultTraveler: [...basis.passengers],
    })

  return basis
}
