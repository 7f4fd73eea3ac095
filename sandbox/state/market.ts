import { memory, type Platform } from './platform.ts'

/** How something sells, which changes on demand: all prices by per cent, what is sold out, the supplier's refusal. */
const ordinary = () => ({ raise: 0, soldOut: [] as string[], refusal: '' })

/**
 * `perDay`: how many leave each day; `perCity`: how many hotels a city has; `rates`: how many each of them offers, or 0 for
 * the usual ones.
 */
export const markets = {
  flights: memory(() => ({ ...ordinary(), perDay: 24 })),
  hotels: memory(() => ({ ...ordinary(), perCity: 40, rates: 0 })),
  trains: memory(() => ({
    ...ordinary(),
    perDay: 40,
    /** "1": the railway asks for its account. */
    verifyMode: '1',
    /** What it wants besides a password: "code", "face"; without it, that depends on the person. */
    proof: '',
    /** It has forgotten who is logged in: the next order asks for the account again. */
    isLoggedOut: false,
    /** How long a seat waits for its confirmation. */
    holdMinutes: 30,
  })),
}
export type Goods = keyof typeof markets

/** What something costs now that has a price of its own. */
export const priceNow = (platform: Platform, goods: Goods, price: number): number =>
  Math.round(price * (1 + markets[goods](platform).raise / 100))
