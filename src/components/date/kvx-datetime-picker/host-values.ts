import { readDate } from '@/utils/date-format'
import { dateToKvxDate, isKvxDate, kvxDateToDate, type DateValue } from '@/utils/kit-helpers'
import type { PickerMode } from './picker-modes'

export const isTextForm = (type: string | undefined): boolean => type === '' || type === 'string'

/** In the mode's own text, with the time that belongs to it. What can't be read stays, for the panel to complain of. */
const toText = (value: DateValue, Mode: PickerMode | undefined): DateValue =>
  Mode?.format(Mode.parse(value)) || value

/** A page's value as the panel works on it. Without a type it passes unchanged. */
export function readValue(
  value: DateValue | undefined,
  type: string | undefined,
  Mode?: PickerMode,
): DateValue {
  if (!value) return ''
  if (isTextForm(type)) return toText(value, Mode)
  const date = isKvxDate(value) ? kvxDateToDate(value) : readDate(value)
  return type === 'kvxDate' ? dateToKvxDate(date) : type === 'date' ? date : value
}

/** Only pickers of texts keep to bounds. */
export const readBound = (
  value: DateValue | undefined,
  type: string | undefined,
  Mode?: PickerMode,
): DateValue => (value && isTextForm(type) ? toText(value, Mode) : '')
