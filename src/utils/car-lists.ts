import { parsed } from '@/api/answers'

/** Lists about cars arrive bare, in a record or two, or as the JSON text of one. */
export function listIn<Row>(given: unknown): Row[] {
  if (Array.isArray(given)) return given as Row[]
  if (typeof given === 'string') {
    try {
      return listIn(parsed(given))
    } catch {
      return []
    }
  }
  return given && typeof given === 'object' && 'data' in given ? listIn(given.data) : []
}
