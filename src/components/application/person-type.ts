import type { Traveller } from '@/api/records/application'
import { format, textsOf, type KeyIn } from '@/locales'

const text = textsOf('apply_order_operate')

type Key = KeyIn<'apply_order_operate'>
/** By a traveller's `personType`: the travel types that are for others, and what to say then. */
const rules: Record<string, [forOthers: Key[], tip: Key]> = {
  4: [['customTravelType1', 'customTravelType2'], 'customCheckTip1'],
  5: [['customTravelType3', 'customTravelType2'], 'customCheckTip2'],
  0: [['customTravelType3', 'customTravelType1'], 'customCheckTip3'],
}

/** Why the travel type doesn't fit a traveller; of several, the last one is named. */
export function checkPersonTypeAndTravelType(
  travellers: readonly Traveller[],
  travelType?: string,
): string | undefined {
  if (!travelType) return undefined
  const misplaced = travellers.findLast(({ personType }) =>
    rules[String(personType)]?.[0].some((name) => text(name) === travelType),
  )
  return misplaced && format(text(rules[String(misplaced.personType)]![1]), [misplaced.userCnName ?? ''])
}
