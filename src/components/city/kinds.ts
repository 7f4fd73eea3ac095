/** What cities are chosen for; each has a list of its own. */
export const cityKind = { flight: 0, hotel: 1, hotelAbroad: 3, train: 6, any: -1 } as const
