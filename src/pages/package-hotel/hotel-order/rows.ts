/*
 * Describes the questions about hours, payer and reasons as rows, whose visibility and text are
 * worked out from the form whenever they are called. The step lacksAnswers hands the same rows to
 * the check for missing answers, so a change to isShown or text also affects what holds up a
 * booking.
 */
import { reasonRow, type ReasonRow } from '@/components/booking/reasons/order-reasons'
import { isToCome } from '@/components/hotel/dates/hour-slots'
import { getLan, lazyTextsOf } from '@/locales'
import {
  isAsked,
  isFreeToPay,
  isPaidForSeveral,
  mayPayOwnPart,
  onlyPayer,
  payerOf,
  type HotelOrderForm,
  type Payer,
} from './order-form'

type Row = ReasonRow<HotelOrderForm>

const ask = lazyTextsOf('book_hotel.message')

/** Where the guest's payment needs no approval, the words say what comes of either choice. */
export const payerText = (form: HotelOrderForm, payer: Payer): string => {
  // With a selfPayRule of 1 the guest's key is book_hotel.selfPay, with any other value
  // book_hotel.selfPayDetail.
  const name = payer === 'company' ? 'companyPay' : 'selfPay'
  return getLan(`book_hotel.${name}${isFreeToPay(form) ? 'Detail' : ''}`)
}

export const hoursRow: Row = {
  name: 'hours',
  label: () => getLan('hourRoom.liveHourRange'),
  missing: () => getLan('hourRoom.psLiveHourRange'),
  isShown: ({ entry }) => !!entry.isHourRoom,
  isRequired: true,
  // Who has taken long over the form chooses again.
  text: ({ hours, entry }) => (isToCome(hours, entry.filterParams.checkinDate) ? hours : ''),
}

export const reasonRows: Row[] = [
  {
    name: 'payer',
    label: () => getLan('book_hotel.overStandarDeal'),
    missing: ask('selectOverStandarDeal'),
    isShown: mayPayOwnPart,
    // Two guests whose kind of trip leaves only 'guest' don't get a fixed row: payerOf stays
    // undefined until that choice is made by hand.
    isFixed: (form) => {
      const only = onlyPayer(form)
      return !!only && !isPaidForSeveral(form, only)
    },
    isRequired: true,
    // Goes by payerOf, not form.payer, so a choice that the kind of trip no longer allows shows as
    // empty.
    text: (form) => {
      const payer = payerOf(form)
      return payer ? payerText(form, payer) : ''
    },
  },
  {
    ...reasonRow('overReason', { isFree: true }),
    // Stands after the spread, so it replaces a label from reasonRow.
    label: () => getLan('hotel_over_reason.navBarTitle'),
    missing: ask('selectOverStandarReason'),
    isShown: isAsked.overReason,
  },
  {
    ...reasonRow('emergencyReason'),
    label: () => getLan('emergencyReason'),
    missing: ask('selectEmergencyReasonTips'),
    isShown: isAsked.emergencyReason,
  },
]
