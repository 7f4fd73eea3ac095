import { read } from '@/api/read'
import type { CarApply, CarRule } from '@/api/records/car'
import { loginContext } from '@/session'
import { listIn } from './car-lists'
import { looseEqual } from './commonUtil'

/** Under which rules a company lets people ride. Some of them have their names and cities in other fields. */
export async function readCarRules(): Promise<CarRule[]> {
  const cid = loginContext().loginOrgId
  const data = await read.getUseCarRequlation({ cid, paramName: 'TRAVEL_USE_CAR_TYPE' })
  return listIn<CarRule>(data).map((rule) => {
    const name = rule.name ?? rule.vehicleType
    return {
      ...rule,
      id: rule.id ?? name,
      name,
      // Where a rule is open to all cities, the list may be an empty text.
      dailyCitys: rule.dailyCity ? rule.dailyCity.split(',') : rule.dailyCitys || [],
      requlationId: rule.vehiclePolicyCode ?? rule.requlationId,
    }
  })
}

/** The rule that an application names. Two of them may have one name. */
export const ruleOf = (
  { requlationId, requlationName }: Pick<CarApply, 'requlationId' | 'requlationName'>,
  rules: readonly CarRule[],
): CarRule | undefined =>
  rules.find((rule) => rule.name === requlationName && looseEqual(rule.requlationId, requlationId))
