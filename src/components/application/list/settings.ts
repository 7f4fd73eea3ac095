import httpService from '@/api'
import type { Id } from '@/api/records/common'
import { applyType } from '@/utils/common'

/** What a company has decided about applications, as far as their list is concerned. */
export interface ListSettings {
  isKeptElsewhere: boolean
  /** Of the kinds that a company switches on, those that this one has. */
  kinds: number[]
}

const kindsOfParameters: Record<string, number> = {
  IS_OPEN_CAR_APPLY_CHECK: applyType.car,
  INTERNATIONAL_TRAVEL_CONTROL: applyType.international,
  IS_ON_SITE_DISPATCH: applyType.fieldAssignment,
  OPEN_FAMILY_VISIT_TRAVEL: applyType.visitFamily,
}

export async function readListSettings(cid: Id): Promise<ListSettings> {
  const elsewhere = 'SY_TRAVELAPPLY_CONTROL'
  const paramNameList = [elsewhere, ...Object.keys(kindsOfParameters)]
  const { data } = await httpService.getSystemParameters({ cid, paramNameList })
  const isOn = (data ?? [])
    .filter(({ paramValue }) => String(paramValue).toLowerCase() === 'true')
    .map(({ paramName }) => paramName)
  return {
    isKeptElsewhere: isOn.includes(elsewhere),
    kinds: isOn.flatMap((name) => kindsOfParameters[name] ?? []),
  }
}
