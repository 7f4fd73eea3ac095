import type { Article } from '@/api/records/home'

/** What the editors put first in a part of the list stays there; the others follow by how often they have been read. */
export function inTipOrder(tips: readonly Article[], partSize: number): Article[] {
  const parts = Array.from({ length: Math.ceil(tips.length / partSize) }, (_, part) =>
    tips.slice(part * partSize, (part + 1) * partSize),
  )
  return parts.flatMap(([first, ...others]) => [
    first!,
    ...others.toSorted((a, b) => Number(b.browseCount ?? 0) - Number(a.browseCount ?? 0)),
  ])
}
