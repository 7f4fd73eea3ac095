import { sysConfigTravel } from '@env/index'
import type { TravelApply } from '@/api/records/application'
import type { ParameterSetting } from '@/api/records/parameters'
import { codeIs } from '@/api/result'
import { format, getLan } from '@/locales'
import { applyType } from '@/utils/common'
import { isOne, isTrueInAnyCase as isTrue, readSettings } from '@/utils/settings'

/** What an application asked to travel by can be booked against it; a company may refuse the rest. */

export type BookingKind = 'flight' | 'hotel' | 'train' | 'useCar'

const SETTING = 'IS_OPEN_TRATOOLS_CONTROL'
const LABEL = 'showNameTxt'

export interface TravelTools {
  /** What the company calls them. */
  label: string
  /** Those that an application has to name, by their names in Chinese. */
  names: string[]
}

export function travelToolsIn(setting: Partial<ParameterSetting> | undefined): TravelTools {
  const items = setting?.parameterSubitems ?? []
  return {
    label: items.find(({ paramName }) => paramName === LABEL)?.paramValue ?? '',
    names: items
      .filter(({ paramName, paramValue }) => paramName !== LABEL && isTrue(paramValue))
      .map(({ paramName }) => paramName),
  }
}

/** Without names where nothing is refused. */
export async function readBindingTools(): Promise<TravelTools> {
  const { tools } = await readSettings({ tools: [SETTING, bindingTools] }, { from: 'travel' })
  return tools
}

function bindingTools(value?: string, setting?: Partial<ParameterSetting>): TravelTools {
  const strength = setting?.parameterSettingSubs?.find(({ paramKey }) => paramKey === `${SETTING}_STRENDTH`)
  return travelToolsIn(isTrue(value) && isOne(strength?.paramValue) ? setting : undefined)
}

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
