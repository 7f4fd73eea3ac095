import type { Page } from '@/api/records/common'
import { Refused } from '@/api/refusal'

interface Part {
  offset: number
  page: number
  size: number
}

/** The platform counts rows that it doesn't give. What isn't among the others may be there all the same. */
export class Incomplete<Row = unknown> extends Refused {
  constructor(readonly rows: readonly Row[]) {
    super('未能读取完整的列表，请稍后重试')
  }
}

const SIZE = 50

/**
 * All rows of a list that comes in parts, for whoever has to know what is no longer on it. Rejects where the platform keeps
 * some back, with those that it has given.
 */
export async function wholeList<Row>(
  read: (part: Part) => Promise<Page<Row> | null | undefined>,
): Promise<readonly Row[]> {
  const ask = async (page: number, size: number) =>
    (await read({ offset: (page - 1) * size, page, size })) ?? {}
  const first = await ask(1, SIZE)
  const total = Number(first.total ?? 0)
  // Platforms may give fewer at once than they are asked for.
  const size = Math.min(SIZE, first.rows?.length || SIZE)
  const others = Array.from({ length: Math.ceil(total / size) - 1 }, (_, at) => ask(at + 2, size))
  const rows = withoutRepeats([first, ...(await Promise.all(others))].map((part) => part.rows ?? []))
  if (rows.length < total) throw new Incomplete(rows)
  return rows
}

/**
 * A new row at the top pushes another one on into the next part: it comes twice, and would hide that the last one is
 * missing. Not every list has ids.
 */
function withoutRepeats<Row>(parts: readonly (readonly Row[])[]): Row[] {
  const known = new Set<string>()
  return parts.flatMap((part) => {
    const texts = part.map((row) => JSON.stringify(row))
    const fresh = part.filter((_, at) => !known.has(texts[at]!))
    for (const text of texts) known.add(text)
    return fresh
  })
}

/** For whom a list is only one proof among others: undefined where the platform keeps rows back, whoever asks. */
export const ifWhole = <Found>(found: Promise<Found>): Promise<Found | undefined> =>
  found.catch((failure) => (failure instanceof Incomplete ? undefined : Promise.reject(failure)))

/**
 * For whoever goes by what is on a list, and not by what is gone from it: some platforms always count rows that they never
 * give, and nobody could go on.
 */
export const asGiven = <Row>(list: Promise<readonly Row[]>): Promise<readonly Row[]> =>
  list.catch((failure) => (failure instanceof Incomplete ? failure.rows : Promise.reject(failure)))
