/** "北京 → 上海": what isn't known leaves no arrow behind, and a way within one city names it once. */
export const wayText = (...places: (string | undefined)[]): string =>
  places.filter((place, at) => place && place !== places[at - 1]).join(' → ')
