/*
 * Describes the hotel part of a form as rows that know how to read and fill their own field. Text
 * fields are made by `typed`; the city is chosen from a list instead.
 */
import { chooseCity, cityKind } from '@/components/city/city'
import type { FormRow } from '@/components/form/rows'
import type { OpinionForm } from './opinion'

type Row = FormRow<OpinionForm>
type TypedField = 'hotelName' | 'address' | 'contacts' | 'phoneNumber'

/**
 * `more` is spread last, so a row can replace any default, such as the length of 100.
 */
export const typed = (name: TypedField, label: string, more: Partial<Row> = {}): Row => ({
  name,
  label,
  text: (form) => form[name],
  write: (form, value) => (form[name] = value),
  maxlength: 100,
  ...more,
})

/** Which hotel it is about. */
export const hotelRows = (
  labels: { hotelName: string; beCity: string; address: string },
  missing: { hotelName: string; beCity: string },
): Row[] => [
  typed('hotelName', labels.hotelName, { isRequired: true, missing: missing.hotelName }),
  {
    name: 'beCity',
    label: labels.beCity,
    isRequired: true,
    missing: missing.beCity,
    text: ({ beCity }) => beCity,
    async choose(form) {
      const city = await chooseCity({ typeId: cityKind.any })
      // Without a chosen city the form keeps the one it had.
      if (city) form.beCity = city.city ?? city.name
    },
  },
  typed('address', labels.address),
]
