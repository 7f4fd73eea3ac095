/*
 * Fills a hotel order form with what has to be asked for, and changes its application later.
 * loadOrder first looks for an application, then starts the requests for reasons, season and
 * approval rule without waiting, and waits only for the charge and the kind of trip. The form is
 * the shared state: answers land in its fields, where the steps before booking read them. Since
 * the person can go on choosing during a request, a late answer is compared with the form before
 * it is stored.
 */
import { sysConfigTravel } from '@env/index'
import type { TravelApply } from '@/api/records/application'
import type { TravelType } from '@/api/records/parameters'
import { getApplyOrderList, judge, type ApplyQuestion } from '@/components/booking/apply-select/for-order'
import { findTravelType } from '@/components/application/travel-type'
import { changeApplication, loadCharge } from '@/components/booking/charge/load'
import { namePapers } from '@/components/booking/papers'
import { reasonList } from '@/components/booking/reasons/order-reasons'
import { readSeasons, seasonOf } from '@/components/hotel/dates/seasons'
import { getLan } from '@/locales'
import { pick } from '@/platform/pick'
import { billTypeTravel } from '@/utils/common'
import { ask } from '@/utils/asked'
import { isOn, looseEqual } from '@/utils/commonUtil'
import { startsInEngine } from '@/utils/flow/starts-in-engine'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { hotelsAreApproved } from '@/utils/company-settings/approval'
import { readSettings } from '@/utils/settings'
import { mayPayOwnPart, parameters, type HotelOrderForm } from './order-form'

export async function loadOrder(form: HotelOrderForm): Promise<void> {
  const { isBookAgain, filterParams } = form.entry
  const { cityName = '', cityCode, cityId } = filterParams
  // Has to be finished before loadCharge gets the form. A search that fails counts as nothing
  // found, so the rest still loads.
  if (isBookAgain && !form.application)
    form.application = await findOnlyApplication(form).catch(() => undefined)
  const trip = {
    kind: 'hotel' as const,
    to: { name: cityName, code: cityCode || cityId },
    isBookOther: isOn(filterParams.isHotelBook),
    settings: () => readSettings(parameters),
  }
  // Not awaited: the form holds the running requests, and lacksRules waits for season and approval
  // rule before booking.
  askForReasons(form)
  askForSeason(form)
  // Without the engine the field stays undefined, which isApprovedAlways takes for no.
  if (startsInEngine()) form.areAllApproved = ask(readApprovalRule)
  await loadCharge(form, trip, [() => namePapers(form)])
  // It is asked for again before the order is sent.
  await ask(() => readTripType(form)).soon()
}

/** The only one that fits is meant, if it is good for a room. Without an answer, the person chooses. */
async function findOnlyApplication(form: HotelOrderForm): Promise<TravelApply | undefined> {
  const question = questionOf(form)
  // No row and two rows both end in undefined; exactly one goes on to be judged.
  const [row, ...others] = await retryOnce(() => getApplyOrderList(question))
  if (!row || others.length) return undefined
  const { application, objection } = await judge(row, question)
  return objection ? undefined : application
}

/** Nobody waits for them who needs none. Which of them are asked for can change with who pays. */
function askForReasons(form: HotelOrderForm): void {
  // A list that isn't needed has no key at all. Where the guest may pay the difference, the list
  // is fetched whoever pays now, because a change to the company makes the reason necessary.
  const { isOverStandar, isEmergencyQuery } = form.entry.hotelRoom
  form.reasonLists = {
    ...((isOverStandar || mayPayOwnPart(form)) && { overReason: reasonList('HOTEL_STANDARD_REASON') }),
    ...(isEmergencyQuery && { emergencyReason: reasonList('HOTEL_EMERGENCY_REASON') }),
  }
}

/** A standard holds for one season: whoever stays in both is told, and may yet book. */
function askForSeason(form: HotelOrderForm): void {
  const { filterParams, hotelDetail } = form.entry
  const { checkinDate = '', checkoutDate = '', cityId, districtId } = filterParams
  // The city searched for goes before the hotel's own, but the hotel's district goes before the
  // one searched for.
  const place = {
    cityId: cityId ?? hotelDetail.cityRealId ?? '',
    districtId: hotelDetail.districtZoneId ?? districtId,
  }
  form.season = ask(async () => seasonOf({ checkinDate, checkoutDate }, await readSeasons(place)))
  const tell = (season: string) => {
    if (season === 'both')
      void modal.showAlert(getLan('book_hotel.selectFail'), getLan('book_hotel.limitRangeDateTips'))
  }
  // A season that can't be read raises no alert, and the empty handler keeps the failure from
  // ending as an unhandled rejection.
  void form.season.known().then(tell, () => {})
}

async function readApprovalRule(): Promise<boolean> {
  const rule = { areAll: hotelsAreApproved } as const
  return (await readSettings(rule, { from: 'control' })).areAll
}

/** Only where the kind of trip decides who pays. */
async function findTripType(
  form: HotelOrderForm,
  application = form.application,
): Promise<TravelType | undefined> {
  // The same condition as in onlyPayer, so nothing is looked up where the answer wouldn't be used.
  if (!sysConfigTravel.tripTypeDecidesPayer || !mayPayOwnPart(form)) return undefined
  const { tripSelectItem: own } = form
  // The application's kind of trip goes before the one the person picked; with neither there is
  // nothing to look up.
  const trip = application ?? (own && { travelTypeId: own.id, travelType: own.paramValue })
  return trip && findTravelType(trip)
}

export async function readTripType(form: HotelOrderForm): Promise<void> {
  // Remembered before the wait: if A was chosen when the request left and B when it returns, A's
  // answer is dropped and tripType stays as it was.
  const { tripSelectItem: own, application } = form
  const found = await retryOnce(() => findTripType(form))
  // Another one may have been chosen meanwhile.
  if (form.tripSelectItem === own && form.application === application) form.tripType = found
}

// ---- another application ----

function questionOf({ entry, application, travelApplyUsers }: HotelOrderForm): ApplyQuestion {
  // The silent search and the list the person picks from share this question, so both go by the
  // same guests, dates and present application.
  const { checkinDate: startDate, checkoutDate: endDate } = entry.filterParams
  return {
    billTypeID: billTypeTravel.hotel,
    fromFlg: 'hotel',
    passengers: travelApplyUsers,
    applyInfo: application,
    orderDate: { startDate, endDate },
  }
}

export async function chooseApplication(form: HotelOrderForm): Promise<void> {
  const chosen = await pick<TravelApply>('/src/pages/package-common/apply-select-list/apply-select-list', {
    queryTravelParams: questionOf(form),
  })
  // Leaving the list without a choice, or choosing the same application again, changes nothing in
  // the form.
  if (!chosen?.id || looseEqual(chosen.id, form.application?.id)) return
  let type: HotelOrderForm['tripType']
  await withLoading(
    changeApplication(form, chosen, async (application) => {
      // The new application is handed over explicitly, so the lookup doesn't depend on whether the
      // form already holds it.
      type = await findTripType(form, application)
    }),
  )
  // Stored only once the change has gone through.
  form.tripType = type
}
