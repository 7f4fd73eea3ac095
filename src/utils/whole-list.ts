import type { Page } from '@/api/records/common'
import { Refused } from '@/api/refusal'

interface FirstPart {
  offset: number
  page: number
  size: number
}

const USUAL = 50

/**
 * All rows of a list that comes in parts, for whoever has to know what is no longer on it. Rejects where the platform
 * keeps some back.
 */
export async function wholeList<Row>(
  read: (part: FirstPart) => Promise<Page<Row> | null | undefined>,
): Promise<readonly Row[]> {
  let size = USUAL
  for (;;) {
    const list = await read({ offset: 0, page: 1, size })
    if (!list) throw new Refused('')
    const { rows = [], total = 0 } = list
    if (rows.length >= total) return rows
    if (size >= total) throw new Refused('')
    size = total
  }
}
