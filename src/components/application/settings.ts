import httpService from '@/api'
import type { SystemParameter } from '@/api/records/parameters'
import type { Id } from '@/api/records/common'
import { isOn } from '@/utils/commonUtil'

/** What a company has decided about its applications. */
export interface ApplySettings {
  /** Costs are split between cost centres by per cent; otherwise each traveller's go to the own one. */
  isShareCost: boolean
  isShowShareSwitch: boolean
  /** The applicant names who approves. */
  isAuditsetTypeControl: boolean
}

export const defaultSettings = (): ApplySettings => ({
  isShareCost: true,
  isShowShareSwitch: false,
  isAuditsetTypeControl: false,
})

const names = {
  IS_COST_SHARE_CONTROL: 'isShareCost',
  IS_VIEW_COST_SHARE: 'isShowShareSwitch',
  AUDITSET_TYPE_CONTROL: 'isAuditsetTypeControl',
} satisfies Record<string, keyof ApplySettings>

export async function readApplySettings(cid: Id): Promise<ApplySettings> {
  const { data } = await httpService.getSystemParameters({ cid, paramNameList: Object.keys(names) })
  const found = (data ?? []).map(({ paramName, paramValue }: SystemParameter) => [
    names[paramName as keyof typeof names],
    isOn(paramValue),
  ])
  return { ...defaultSettings(), ...Object.fromEntries(found) }
}
