import { getLan } from '@/locales'
import { inYuan } from '@/utils/money'

/** In yuan for a night. */
export const ANY_PRICE = { from: 1, to: 10_000 }
/** Where the slider ends, any price passes. */
export const SLIDER_TOP = 1050

export type PriceRange = typeof ANY_PRICE

/** A company wants people to stay below a price; who pays himself looks for a kind of hotel. */
export const pricesUpTo: PriceRange[] = [150, 300, 600, 1000].map((to) => ({ from: 1, to })).concat(ANY_PRICE)
export const pricesFromTo: PriceRange[] = [1, 150, 300, 600, 1000].map((from, at, all) => ({
  from,
  to: all[at + 1] ?? ANY_PRICE.to,
}))

export function priceText([low, high]: readonly [number, number]): string {
  if (high >= SLIDER_TOP)
    return low ? `${inYuan(low)}${getLan('hotel_list.price_star.above')}` : getLan('hotel_list.unlimited')
  return low ? `${inYuan(low)}-${high}` : `${inYuan(high)}${getLan('hotel_list.price_star.following')}`
}

export const levels = () => [
  { value: '', text: getLan('hotel_list.unlimited') },
  { value: '0,1,2', text: getLan('hotel_list.price_star.economic') },
  { value: '3', text: getLan('hotel_list.price_star.threeStar') },
  { value: '4', text: getLan('hotel_list.price_star.fourStar') },
  { value: '5', text: getLan('hotel_list.price_star.fiveStar') },
]
