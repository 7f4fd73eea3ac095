import type { ParameterSetting } from '@/api/records/parameters'
import { isOne, isTrueInAnyCase } from '../settings'

/** The means of travel that a company's applications name are parts of one parameter. */
export interface TravelTools {
  /** What the company calls them. */
  label: string
  /** Those that an application has to name, by their names in Chinese. */
  names: string[]
}

const LABEL = 'showNameTxt'

export function travelToolsIn(parameter: Partial<ParameterSetting> | undefined): TravelTools {
  const items = parameter?.parameterSubitems ?? []
  return {
    label: items.find(({ paramName }) => paramName === LABEL)?.paramValue ?? '',
    names: items
      .filter(({ paramName, paramValue }) => paramName !== LABEL && isTrueInAnyCase(paramValue))
      .map(({ paramName }) => paramName),
  }
}

export function bindingToolsIn(value?: string, parameter?: Partial<ParameterSetting>): TravelTools {
  const strength = parameter?.parameterSettingSubs?.find(
    ({ paramKey }) => paramKey === 'IS_OPEN_TRATOOLS_CONTROL_STRENDTH',
  )
  return travelToolsIn(isTrueInAnyCase(value) && isOne(strength?.paramValue) ? parameter : undefined)
}
