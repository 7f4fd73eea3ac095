/*
 * Puts each bill and its travellers through judgedOf and lacksApprover together, since both rest
 * on the same choice between all travellers and those beyond the rules. A case gives how many are
 * judged and whether an approver is still lacking.
 */
import { expect, test } from 'vitest'
import { judgedOf, lacksApprover } from './judged'

const approver = { userId: 9 }
const unseen = {}
const named = { auditUserList: [approver] }
/**
 * An empty list is not a missing one: it fails a traveller with isOver, but otherwise counts as
 * looked at, so [named, withoutPost] lacks nobody.
 */
const withoutPost = { auditUserList: [] }
const inReview = { billCostCenters: [{ costCenterId: 31, billId: 7 }] }

test.each<[string, object, object[], judged: number, isLacking: boolean]>([
  ['one above the standard, not asked about', {}, [{ isOver: true }, unseen], 1, true],
  ['one above the standard, without a post', {}, [{ isOver: true, ...withoutPost }, unseen], 1, true],
  ['one above the standard, with an approver', {}, [{ isOver: true, ...named }, unseen], 1, false],
  ['only in another city', {}, [{ isDifferentCity: 2 }, unseen], 1, false],
  ['nobody singled out, and nobody asked about', {}, [unseen, unseen], 2, true],
  ['nobody singled out, one without a post', {}, [named, withoutPost], 2, false],
  ['an emergency, one not asked about', { isEmergency: 1 }, [{ isOver: true, ...named }, unseen], 2, true],
  ['in review, one named for all', inReview, [named, unseen], 2, false],
  ['in review, none named', inReview, [unseen, unseen], 2, true],
])('an order for several: %s', (_, bill, travellers, judged, isLacking) => {
  expect([judgedOf(bill, travellers).length, lacksApprover(bill, travellers)]).toEqual([judged, isLacking])
})
