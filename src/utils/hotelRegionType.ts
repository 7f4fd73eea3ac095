import { getLan } from '@/locales'

/** What kind of place a hotel search found, by the server's code: its name and its icon. */
export function hotelRegionType(code: string | number): { text: string; icon: string } {
  const kind = Number.parseInt(String(code), 10)
  // There is no kind 11, and the list of names has no gap for it.
  const position = kind > 11 ? kind - 1 : kind
  const text = kind === 11 ? undefined : getLan<string[]>('city_select.hotelRegionType', [])[position]
  return { text: text ?? '', icon: kind === 4 ? 'icon-hotel' : 'icon-land-mark' }
}

/** Whether a place search is for cities or for business zones. */
export const searchType = { city: 'city', bussiness: 'bussiness' } as const
