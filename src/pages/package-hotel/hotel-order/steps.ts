import httpService from '@/api'
import { codeIs } from '@/api/result'
import { lackPapers } from '@/components/application/steps'
import { areCitiesOutside, chargeSteps, fundSteps } from '@/components/booking/charge/steps'
import { hasBannedWords } from '@/components/booking/ordering/remark'
import { objectionToReasons } from '@/components/booking/reasons/order-reasons'
import type { Step } from '@/components/form/checks'
import { areTooMany } from '@/components/hotel/dates/admits-stay'
import { withHotline } from '@/components/hotel/ordering/refusal'
import { isStayOver, nightsToPay } from '@/components/hotel/ordering/room-order'
import { leaveForNewPrices, objectionToPrice } from '@/components/hotel/ordering/room-price'
import { getLan } from '@/locales'
import { isWithoutHotel } from '@/utils/gates/travel-tools'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { readTripType } from './load'
import {
  isPaidAtOnce,
  isPaidForSeveral,
  payerOf,
  priceOfAll,
  standardOf,
  type HotelOrderForm,
} from './order-form'
import { toBooking } from './record'
import { hoursRow, reasonRows } from './rows'

type HotelStep = Step<HotelOrderForm>

/** Who pays the difference follows from the kind of trip: nobody pays because an answer was lost. */
const lacksAnswers: HotelStep = async (form) => {
  await withLoading(readTripType(form))
  return objectionToReasons([hoursRow, ...reasonRows], form)
}

const paysForOthers: HotelStep = (form) =>
  isPaidForSeveral(form, payerOf(form)) && {
    text: getLan('self_pay.tipMessage.noAllowMiultPerson'),
    field: 'payer',
  }

/** Who books again, or has looked round first, chooses the application only here. */
export const isForFamilyVisit: HotelStep = ({ application }) =>
  !!application && isWithoutHotel(application) && { text: getLan('travel_type.visitFamilyNotAllowRelate') }

const lacksHotelData: HotelStep = ({ entry }) =>
  (!entry.filterParams.cityName || !entry.hotelDetail.hotelName) && {
    text: getLan('hotel_order.tipsMessage.hotelInfoNoFull'),
  }

/** The form doesn't wait for them. Who approves the order has to be known; a lost season keeps nobody from booking. */
const lacksRules: HotelStep = async ({ areAllApproved, season }) => {
  await withLoading(Promise.all([areAllApproved?.known(), season?.known().catch(() => {})]))
  return undefined
}

const isTooLong: HotelStep = (form) => areTooMany(nightsToPay(form))

/** The hotel's last word before somebody looks at the order once more. */
export const isRefusedBeforehand: HotelStep = async (form) => {
  const booking = toBooking(form)
  const { hotelOrderData, orderCreate } = booking
  const objections = async () => {
    const answer = await retryOnce(() => httpService.createBeforeCheck({ hotelOrderData, orderCreate }))
    if (!codeIs(answer, 500)) return undefined
    const text = withHotline(answer.message || getLan('services.servicesError'))
    return { text, price: await objectionToPrice(booking).catch(() => undefined) }
  }
  const objection = await withLoading(objections(), getLan('loading'))
  if (objection?.price === undefined) return objection
  void leaveForNewPrices(objection.price)
  return 'told'
}

/** Approvers are told when the person knew that nobody would have had to ask them. */
const ignoresCheaperRooms: HotelStep = async (form) => {
  form.knowsCheaper = false
  if (isPaidAtOnce(form) || !hasCheaperRoom(form)) return undefined
  const { confirm } = await modal.showConfirm(
    getLan('tips'),
    getLan('hotel_order.tipsMessage.existUnStanderHotel'),
    { cancelText: getLan('no'), confirmText: getLan('yes') },
  )
  form.knowsCheaper = confirm
  return !confirm && 'told'
}

/** The room is above the standard, and another one, which can be had, isn't. */
export function hasCheaperRoom(form: HotelOrderForm): boolean {
  const { hotelRoom, hotelDetail } = form.entry
  const standard = standardOf(form)
  if (standard === undefined || !(Number(hotelRoom.product.avgPrice) > standard)) return false
  const products = (hotelDetail.rooms ?? [])
    .filter(({ hadRoom }) => !codeIs(hadRoom, 0))
    .flatMap((room) => room.products ?? [])
  return products.some(({ avgPrice }) => Number(avgPrice) < standard)
}

export const bookingSteps = (): HotelStep[] => [
  areCitiesOutside,
  lacksAnswers,
  hasBannedWords,
  paysForOthers,
  ...chargeSteps,
  isForFamilyVisit,
  (form) => lackPapers({ form }),
  lacksHotelData,
  isStayOver,
  isTooLong,
  ...fundSteps<HotelOrderForm>({
    kind: 'hotel',
    datesOf: ({ entry }) => [entry.filterParams.checkinDate ?? '', entry.filterParams.checkoutDate ?? ''],
    priceOf: priceOfAll,
    sourceOf: ({ entry }) => entry.hotelDetail.source,
  }),
  // By now the trip may be of another kind, for which somebody else pays.
  lacksAnswers,
  paysForOthers,
  lacksRules,
  isRefusedBeforehand,
  ignoresCheaperRooms,
]
