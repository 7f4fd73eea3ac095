import { read } from '@/api/read'
import type { ProductSpec, Province } from '@/api/records/recuperation'
import { forgetOnLogout, loginContext } from '@/session'
import { retryOnce } from '@/utils/retry-once'

/** Where people may go, and for how long: several pages of one stay ask for it, and it hardly ever changes. */
const kept = new Map<string, Promise<unknown[]>>()
forgetOnLogout(() => kept.clear())

function keep<Row>(name: string, fetch: () => Promise<Row[] | null | undefined>): Promise<Row[]> {
  const earlier = kept.get(name) as Promise<Row[]> | undefined
  if (earlier) return earlier
  const rows = retryOnce(fetch).then((found) => found ?? [])
  kept.set(name, rows)
  rows.catch(() => kept.delete(name))
  return rows
}

export const readProvinces = (): Promise<Province[]> =>
  keep('provinces', () => read.getProvinceList({ cid: loginContext().loginOrgId }))
export const readSpecs = (): Promise<ProductSpec[]> =>
  keep('specifications', () => read.getProductSpecList({ optType: 7 }))
