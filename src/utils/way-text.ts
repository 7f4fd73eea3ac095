/** "北京 → 上海": what isn't known leaves no arrow behind. */
export const wayText = (...places: (string | undefined)[]): string => places.filter(Boolean).join(' → ')
