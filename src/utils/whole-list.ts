import type { Page } from '@/api/records/common'
import { Refused } from '@/api/refusal'

interface Part {
  offset: number
  page: number
  size: number
}

/** Platforms may give no more at once, however many are asked for. */
const SIZE = 50

/**
 * All rows of a list that comes in parts, for whoever has to know what is no longer on it. Rejects where the platform keeps
 * some back.
 */
export async function wholeList<Row>(
  read: (part: Part) => Promise<Page<Row> | null | undefined>,
): Promise<readonly Row[]> {
  const ask = async (page: number) => (await read({ offset: (page - 1) * SIZE, page, size: SIZE })) ?? {}
  const first = await ask(1)
  const total = Number(first.total ?? 0)
  const others = Array.from({ length: Math.ceil(total / SIZE) - 1 }, (_, at) => ask(at + 2))
  const rows = [first, ...(await Promise.all(others))].flatMap((part) => part.rows ?? [])
  if (rows.length < total) throw new Refused('未能读取完整的列表，请稍后重试')
  return rows
}
