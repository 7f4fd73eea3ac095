/*
 * Packs the kind of a reason and its text into a single string and takes them apart again. The
 * kind is told by a translated mark in front, so writing and reading must use the same wording. A
 * listed reason bears no mark and is recognised only by its name.
 */
import type { Reason } from '@/api/records/flight-booking'
import { getLan } from '@/locales'

export const other = 'other'
export const special = 'special'

export interface ReasonChoice {
  kind?: 'listed' | typeof other | typeof special
  text?: string
}

const otherMark = () => `${getLan('commonReasonPopup.otherReason')}(`
const specialMark = () => `${getLan('commonReasonPopup.specialFlightReason')}:`

export const isSpecialReason = (reason: string): boolean => reason.includes(specialMark())

/** An order holds one text: it says by itself what kind of reason it is. */
export function writeReason({ kind, text = '' }: ReasonChoice): string {
  if (kind === other) return `${otherMark()}${text})`
  return kind === special ? specialMark() + text : text
}

/** What somebody has written in place of the company's reasons. */
export function ownWordsIn(reason: string): string | undefined {
  // No lists are needed here, since the mark for own words is looked for before them.
  const { kind, text } = readReason(reason, [])
  return kind === other ? text : undefined
}

export function readReason(
  reason: string,
  reasons: readonly Reason[],
  specialReasons: readonly Reason[] = [],
): ReasonChoice {
  const said = reason.split(otherMark())
  // People may have typed the mark themselves: joining the pieces again restores it, and just the
  // closing bracket at the very end goes.
  if (said.length > 1) return { kind: other, text: said.slice(1).join(otherMark()).replace(/\)$/, '') }
  if (isSpecialReason(reason)) {
    const rest = reason.replace(specialMark(), '')
    return { kind: special, text: specialReasons.find(({ name }) => name.includes(rest))?.name }
  }
  const listed = reasons.find(({ name }) => name === reason)
  return listed ? { kind: 'listed', text: listed.name } : {}
}
