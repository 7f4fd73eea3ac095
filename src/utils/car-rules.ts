import { read } from '@/api/read'
import type { CarApply, CarRule } from '@/api/records/car'
import { loginContext } from '@/session'
import { looseEqual } from './commonUtil'

/** Under which rules a company lets people ride. */
export const readCarRules = async (): Promise<CarRule[]> =>
  (await read.getUseCarRequlation({
    cid: loginContext().loginOrgId,
    paramName: 'TRAVEL_USE_CAR_TYPE',
  })) ?? []

/** The rule that an application names. Two of them may have one name. */
export const ruleOf = (
  { requlationId, requlationName }: Pick<CarApply, 'requlationId' | 'requlationName'>,
  rules: readonly CarRule[],
): CarRule | undefined =>
  rules.find((rule) => rule.name === requlationName && looseEqual(rule.requlationId, requlationId))
