import type { FormRow } from '@/components/form/rows'
import { getLan, lazyTextsOf } from '@/locales'
import {
  isAsked,
  isFreeToPay,
  isPaidForSeveral,
  mayPayOwnPart,
  onlyPayer,
  payerOf,
  reasonOf,
  type HotelOrderForm,
  type Payer,
  type ReasonField,
} from './order-form'

type Row = FormRow<HotelOrderForm>

const of = lazyTextsOf('hotel_order')
const ask = lazyTextsOf('book_hotel.message')

/** Where the guest's payment needs no approval, the words say what comes of either choice. */
export const payerText = (form: HotelOrderForm, payer: Payer): string => {
  const name = payer === 'company' ? 'companyPay' : 'selfPay'
  return getLan(`book_hotel.${name}${isFreeToPay(form) ? 'Detail' : ''}`)
}

export const reasonTitles: Record<ReasonField, () => string> = {
  overReason: () => getLan('hotel_over_reason.navBarTitle'),
  emergencyReason: () => getLan('emergencyReason'),
}

const reasonRow = (name: ReasonField, missing: () => string): Row => ({
  name,
  label: reasonTitles[name],
  missing,
  isShown: isAsked[name],
  isRequired: true,
  text: (form) => reasonOf(form, name),
})

export const hoursRow: Row = {
  name: 'hours',
  label: () => getLan('hourRoom.liveHourRange'),
  missing: () => getLan('hourRoom.psLiveHourRange'),
  isShown: ({ entry }) => !!entry.isHourRoom,
  isRequired: true,
  text: ({ hours }) => hours,
}

export const reasonRows: Row[] = [
  {
    name: 'payer',
    label: () => getLan('book_hotel.overStandarDeal'),
    missing: ask('selectOverStandarDeal'),
    isShown: mayPayOwnPart,
    isFixed: (form) => {
      const only = onlyPayer(form)
      return !!only && !isPaidForSeveral(form, only)
    },
    isRequired: true,
    text: (form) => {
      const payer = payerOf(form)
      return payer ? payerText(form, payer) : ''
    },
  },
  reasonRow('overReason', ask('selectOverStandarReason')),
  reasonRow('emergencyReason', ask('selectEmergencyReasonTips')),
]

export const remarkRows: Row[] = [
  {
    name: 'remark',
    label: of('remarkLabel'),
    placeholder: of('remarkPlaceholder'),
    text: ({ remark }) => remark,
    write: (form, text) => (form.remark = text),
    keyboard: 'lines',
    maxlength: 200,
  },
]
