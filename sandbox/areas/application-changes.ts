/*
 * Covers what can happen to an application after it was submitted: a change, its withdrawal,
 * cancellation, calling off the trip, and snapshots. Handlers check the record's shape, look the
 * application up on the member's behalf, and mostly leave the transition itself to the rules;
 * `cancelTrip` sets its flag directly. What can't be done is reported in an ordinary answer, whose
 * form differs by path: a message, a code with a message, or a bare text.
 */
import { asks, envelope, needs, type Area, type Member } from '../area.ts'
import { cancel, cancelChanged, change, withdrawChange } from '../rules/application-changes.ts'
import { findMistake, findOwnApplication, withWholeTravellers, type Sent } from '../rules/applications.ts'
import { findVisibleApplication, needsApproval } from '../rules/approval.ts'
import { hasConfirmedOrders } from '../rules/booking.ts'
import * as shapes from '../shapes/applications.ts'
import { applicationState } from '../state/applications.ts'
import { dropSnapshot, hasSnapshot, ownFilesOf, takeSnapshot } from '../state/attachments.ts'
import type { Platform } from '../state/platform.ts'

const { inEffect, closed } = applicationState
/**
 * Typed as plain numbers so that `includes` accepts any state. Applications in other states, such
 * as drafts or those in review, are turned away with the code "201".
 */
const changeable: number[] = [inEffect, closed]

/** A change brings no files along unless they are other ones: those that are there count. */
const withFiles = (platform: Platform, sent: Sent): Sent =>
  sent.isChangeAccountFile ? sent : { ...sent, pictureData: ownFilesOf(platform, String(sent.id)) }

function update(member: Member, id: string, changes: Sent) {
  const { platform, company } = member
  const application = findOwnApplication(member, id)
  if (!application || !changeable.includes(application.state))
    return { code: '201', message: '该申请单不可变更' }
  // The changes are laid over a copy, so that mistakes are looked for in the application as it
  // would become, while the stored one stays untouched until `change` runs.
  const changed = { ...application, ...changes }
  const message = findMistake(platform, company.cid, withFiles(platform, changed), application)
  if (message) return { message }
  // Taken from the changed version: moving a trip to another cost center can by itself decide
  // whether approval is needed.
  const costCenters = changed.travelApplyDetail.map(({ costCenterId }) => costCenterId)
  const isJudged = needsApproval(platform, application, costCenters)
  // Gets what was sent, not the merged copy, and the judgement made beforehand. The empty record
  // returned afterwards means success.
  change(platform, application, withWholeTravellers(platform, company.cid, changes), isJudged)
  return {}
}

/** What becomes of an application after it was submitted. */
export const applicationChanges: Area = {
  members: {
    '/travel/travelApply/judgeEditApply'(sent: Sent, member) {
      shapes.checkChange(sent)
      const { platform, company } = member
      const application = findOwnApplication(member, String(sent.id))
      // A trial run: nothing is stored, and an empty message means that no mistake was found. What
      // was sent is judged as it is, not laid over the stored application as in `update`.
      return { message: findMistake(platform, company.cid, withFiles(platform, sent), application) }
    },
    '/travel/travelApply/updateTravelApply'({ id, ...changes }: Sent, member) {
      // The id is taken out so that it can't be among the changes, and put back just for the check
      // of the shape.
      shapes.checkChange({ id, ...changes })
      return update(member, String(id), changes)
    },
    '/travel/travelApply/revokeBill': needs(
      shapes.withdrawal,
      asks(['id'], ({ id }, member: Member) =>
        withdrawChange(member, id) ? {} : { message: '该变更已处理，不可撤回' },
      ),
    ),
    '/travel/travelApply/changeCancelBill': needs(
      shapes.changedCancellation,
      asks(['id'], ({ id }, member: Member) => (cancelChanged(member, id) ? {} : '该申请单不可取消')),
    ),
    '/travel/travelApply/cancelBill': needs(
      shapes.cancellation,
      asks(['id'], ({ id }, member: Member) => (cancel(member, id) ? {} : { msg: '该申请单不可取消' })),
    ),
    /** The application stays, but nobody travels on it. */
    '/travel/travelApply/cancelTrip': needs(
      shapes.tripCancellation,
      asks(['id'], ({ id }, member: Member) => {
        const application = findOwnApplication(member, id)
        // An application that wasn't found has no state, so it fails here together with those that
        // aren't in effect.
        if (application?.state !== inEffect) return { code: '500', message: '该行程不可取消' }
        // The state stays in effect. It is by this flag that the list for the home page and for
        // bookings leaves the application out.
        application.isCanceledTrip = 1
        return { code: '200', message: '' }
      }),
    ),
    /** "1": some of its orders have been confirmed, and it can't be changed any more. */
    '/travel/travelApply/getConfirmOrderByApplyId': asks(['applyId'], ({ applyId }, member: Member) => {
      const application = findVisibleApplication(member, applyId)
      // An application the member can't see is answered with "0", as if none of its orders were
      // confirmed.
      return envelope(application && hasConfirmedOrders(member.platform, application) ? '1' : '0')
    }),

    '/travel/travelApply/takeSnapshot': needs(
      shapes.snapshot,
      asks(['id'], ({ id }, member: Member) => {
        const application = findVisibleApplication(member, id)
        if (!application) return { code: 500, msg: '申请单不存在' }
        // Being able to see the application is enough to take its snapshot; it needn't be the
        // member's own.
        takeSnapshot(member.platform, application.id, application.travelApplyNum)
        return { code: 200, msg: '' }
      }),
    ),
    '/travel/travelApply/deleteSnashotByApplyId': asks(['id'], ({ id }, member: Member) => ({
      isDeleted: !!findVisibleApplication(member, id) && dropSnapshot(member.platform, id),
    })),
    '/travel/travelApply/applyFileIsExist': asks(
      ['id'],
      ({ id }, member: Member) => !!findVisibleApplication(member, id) && hasSnapshot(member.platform, id),
    ),
  },
}
