import { sysConfigTravel } from '@env/index'
import type { TravelApply } from '@/api/records/application'
import { codeIs } from '@/api/result'
import { format, getLan } from '@/locales'
import { applyType } from '@/utils/common'
import { bindingTools } from '@/utils/company-settings/applications'
import type { TravelTools } from '@/utils/company-settings/travel-tools'
import { readSettings } from '@/utils/settings'

/** What an application asked to travel by can be booked against it; a company may refuse the rest. */

export type BookingKind = 'flight' | 'hotel' | 'train' | 'useCar'

/** Without names where nothing is refused. */
export const readBindingTools = async (): Promise<TravelTools> =>
  (await readSettings({ tools: bindingTools })).tools

/** By which words of an application each kind is asked for; the first is the tool's name. */
const words: Record<BookingKind, string[]> = {
  flight: ['飞机', '特殊'],
  train: ['火车', '特殊'],
  hotel: ['酒店'],
  useCar: ['用车'],
}

/** Some companies book no hotel for whoever visits the family. */
export const isWithoutHotel = ({ travelType }: Pick<TravelApply, 'travelType'>): boolean =>
  sysConfigTravel.hasFamilyTripType && !!travelType?.includes('探亲')

/** Why this can't be booked against the application; empty when it can. */
export function toolRefusal(
  application: TravelApply,
  kind: BookingKind,
  { label, names }: TravelTools,
): string {
  const { transportation } = application
  if (kind === 'hotel' && isWithoutHotel(application)) return getLan('travel_type.visitFamilyNotAllowRelate')
  const [name] = words[kind] as [string]
  // An application for a car has no list of them: it has asked for one by its kind.
  const isForCar = kind === 'useCar' && codeIs(application.applyType, applyType.car)
  const isAskedFor = isForCar || words[kind].some((word) => transportation?.includes(word))
  return !names.includes(name) || isAskedFor
    ? ''
    : format(getLan('trantool_select.traToolNoSelected'), [label, name])
}
