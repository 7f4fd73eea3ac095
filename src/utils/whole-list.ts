import type { Page } from '@/api/records/common'
import { existing } from '@/api/refusal'
import { unsure } from './tell-failure'

interface FirstPart {
  offset: number
  page: number
  size: number
}

const USUAL = 50

/**
 * All rows of a list that comes in parts, for whoever has to know what is no longer on it. Rejects with `unsure` where the
 * platform keeps some back.
 */
export async function wholeList<Row>(
  read: (part: FirstPart) => Promise<Page<Row> | null | undefined>,
): Promise<readonly Row[]> {
  const ask = async (size: number) => existing(await read({ offset: 0, page: 1, size }))
  const { rows: first, total } = await ask(USUAL)
  if ((first?.length ?? 0) >= Number(total ?? 0)) return first ?? []
  const { rows } = await ask(Number(total))
  if (!rows || rows.length < Number(total)) throw unsure
  return rows
}
