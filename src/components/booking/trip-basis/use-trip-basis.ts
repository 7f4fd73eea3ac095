import { shallowReactive } from 'vue'
import type { TravelApply, Traveller } from '@/api/records/application'
import type { Rank } from '@/api/records/people'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { pause } from '@/platform/idle'
import { pick } from '@/platform/pick'
import { loginContext } from '@/session'
import { rankOfToday } from '@/utils/application-to-book'
import { ask, type Asked } from '@/utils/asked'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { admitsDates, isTooLateFor, type DatedKind } from '@/utils/gates/booking-dates'
import { lacksCredit, objectionToTraveller, travellerParameters } from '@/utils/gates/booking-rules'
import { readOwnRecord, readRankOfToday } from '@/utils/login/login-context'
import { modal } from '@/utils/ModalsManager'
import { dateRules } from '@/utils/company-settings/dates'
import { journeysAbroad } from '@/utils/company-settings/applications'
import { readSettings, unset } from '@/utils/settings'
import type { QuickBooking } from '@/utils/start-booking'

const parametersOf = (kind: DatedKind) =>
  ({
    ...dateRules[kind],
    ...travellerParameters,
    hasCitiesAbroad: journeysAbroad,
  }) as const

/** On what grounds something is booked, and for whom. */
export interface TripBasis {
  readonly kind: DatedKind
  /** The user's rank books against applications. True until its word is there. */
  needsApplication: boolean
  /** There is a row for it. Going away later, it would take what stands below from under a finger. */
  hasRow: boolean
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
  /** Whether the rank needs no application. Waits for its word, and rejects while nobody knows it. */
  isFree(): Promise<boolean>
  /** False where an application has to be chosen first. */
  hasGrounds(): Promise<boolean>
  /**
   * Ends once all that was chosen stands in the form, and what it is judged by is known: whoever is quick taps before, and
   * what was refused while the page opened is no "no".
   */
  filledIn(): Promise<void>
  onlyQuery(): void
  emergencyQuery(): void
  /** `isUnasked`: nobody has tapped; an application leaves open who travels. */
  choosePassengers(isUnasked?: boolean): Promise<void>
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

/** Without a rank, people are free to book; one that isn't known yet counts as bound. */
const isBound = (rank: Rank | null | undefined): boolean =>
  rank === undefined || (!isNullOrUndefined(rank?.isApplyRelation) && !codeIs(rank?.isApplyRelation, 0))

const PATIENCE = 3000

const isOwn = ({ userId }: Traveller): boolean => looseEqual(userId, loginContext().userId)

export function useTripBasis({ kind, most = 5, onBound, onEmergency }: Page): TripBasis {
  let self: Traveller | undefined
  let rank: Asked<Rank | null>
  let settings: Asked<TripBasis['settings']>
  let filling: Promise<boolean> | undefined
  /** The own record and the settings: nobody is filled in before. */
  let isReady: Promise<unknown> | undefined

  const basis: TripBasis = shallowReactive({
    kind,
    needsApplication: true,
    hasRow: true,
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
      const begun = begin(quick).finally(() => (basis.isFilling = false))
      filling = begun
      if (!quick?.travelApply.id) {
        // Settled once: later the sheet would come under a finger, or let it through to the form where it turns out to be needless.
        basis.hasRow = isBound(await rank.inTime())
        basis.isChoosing ||= basis.hasRow && !basis.way
      }
      if (await begun) await basis.choosePassengers(true)
    },
    async bind(application, quick = {}) {
      if (await (filling = fillIn(application, quick))) await basis.choosePassengers(true)
    },
    async filledIn() {
      await filling
      basis.settings = await settings.known()
      // Whoever is free to book doesn't only look round; whoever only looks round needs no rank, and may go on while it hangs.
      if (basis.way === 'query') await Promise.race([basis.isFree().catch(() => {}), pause(PATIENCE)])
    },

    async isFree() {
      basis.needsApplication = isBound(await rank.known())
      // Applications are offered while the rank is late, too.
      if (!basis.needsApplication && basis.way === 'query') basis.way = undefined
      return !basis.needsApplication
    },
    hasGrounds: async () => !!basis.way || basis.isFree(),

    onlyQuery() {
      Object.assign(basis, { application: undefined, way: basis.needsApplication ? 'query' : undefined })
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
    const record = ask(readOwnRecord)
    rank = ask(() => readRankOfToday(record.known()))
    settings = ask(() => readSettings(parametersOf(kind)))
    // The form shows without it; it is asked for again before anything is looked for.
    basis.isFree().catch(() => {})
    const isKnown = record.known().then(
      (user) => (self = (user as Traveller | null) ?? undefined),
      () => {},
    )
    const areRulesKnown = settings.known().then(
      (known) => (basis.settings = known),
      () => {},
    )
    isReady = Promise.all([isKnown, areRulesKnown])
    if (quick?.travelApply.id) {
      await isReady
      basis.isReturn = !!quick.isReturnBtn
      basis.hasFixedPassengers = !!quick.forbiddenPassenger
      return fillIn(quick.travelApply, quick)
    }
    await isKnown
    // On a slow line, people have chosen by now.
    if (!basis.passengers.length && basis.way !== 'application') travelAlone()
    return false
  }

  async function fillIn(application: TravelApply, quick: Partial<QuickBooking>): Promise<boolean> {
    const { passengers: before } = basis
    Object.assign(basis, { application, way: 'application' })
    await Promise.all([onBound(application, quick), isReady])
    // Another choice has taken its place meanwhile, or somebody has said who travels.
    if (basis.application !== application || basis.passengers !== before) return false
    // The user's own record says more than an application keeps of its travellers.
    const all = (application.travelApplyUsers ?? []).map((one) =>
      isOwn(one) ? { ...self, ...one, ...rankOfToday(self) } : one,
    )
    // Nobody is filled in whom the page of travellers would refuse.
    const free = all.filter((one) => !objectionToTraveller(one, basis, basis.settings))
    const own = free.filter(isOwn)
    basis.passengers = basis.isReturn || (!own.length && all.length === 1) ? free : own
    if (basis.isReturn) return false
    const isNobodyLeft = !basis.passengers.length && free.length < all.length
    const isCreditShort = all.some((one) => lacksCredit(one, application, basis.settings))
    return all.length > most || isNobodyLeft || isCreditShort || (!!quick.selectPassenger && all.length > 1)
  }

  // ---- who travels ----

  function travelAlone(): void {
    basis.passengers = self ? [self] : []
  }

  const pickOfApplication = ({ id, state, openBookFlight = 0, travelApplyUsers = [] }: TravelApply) =>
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
