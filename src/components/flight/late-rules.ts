import type { Cabin } from '@/api/records/flight'
import type { Verdict } from '@/components/form/checks'
import { ask } from '@/utils/asked'
import { looseEqual } from '@/utils/commonUtil'
import { withLoading } from '@/utils/ModalsManager'
import { acceptsLuggage, withKnownPolicy } from './cabins/business'
import type { SeatForm } from './seat'

/**
 * Nobody waits long for a seat's rules on the way to its order form. Whoever opens them there does, and so does the order, which
 * keeps them: perhaps there is no free luggage.
 */
export function useLateRules({ cabin, flight }: SeatForm) {
  const rules = cabin.areRulesLate ? ask(() => withKnownPolicy(cabin, flight)) : undefined
  const readRules = async (): Promise<Cabin> =>
    rules && cabin.areRulesLate ? withLoading(rules.known()) : cabin
  return {
    readRules,
    async isLuggageDeclined(): Promise<Verdict> {
      const found = await readRules()
      if (found === cabin) return undefined
      const isNews = !looseEqual(found.isLuggage, cabin.isLuggage)
      if (isNews && !(await acceptsLuggage(found))) return 'told'
      Object.assign(cabin, found, { areRulesLate: false })
      return undefined
    },
  }
}
