import { asks, type Area, type Member } from '../area.ts'
import { change, dropChange } from '../rules/application-changes.ts'
import { approversFor } from '../rules/applications.ts'
import { applicationState, findApplication, type Application } from '../state/applications.ts'
import { memory } from '../state/platform.ts'

/** Only who made an application may change or cancel it. */
export function ownApplication({ platform, company, user }: Member, id: string): Application | undefined {
  const application = findApplication(platform, company.cid, id)
  return application?.userId === user.userId ? application : undefined
}

export const withdrawChange = (member: Member, id: string): boolean => {
  const application = ownApplication(member, id)
  return !!application && dropChange(member.platform, application)
}

const { inEffect, inReview, rejected, cancelled } = applicationState
const cancellable: number[] = [inEffect, inReview, rejected]

export function cancel(member: Member, id: string): boolean {
  const application = ownApplication(member, id)
  if (!application || !cancellable.includes(application.state)) return false
  application.state = cancelled
  return true
}

/** Pictures of applications as they were approved. */
const snapshotsOf = memory(() => new Map<string, unknown>())

/** What becomes of an application after it was submitted. */
export const applicationChanges: Area = {
  members: {
    '/travel/travelApply/updateTravelApply': asks(['id'], ({ id, ...changes }, member: Member) => {
      const application = ownApplication(member, id)
      if (application?.state !== inEffect) return { code: '201', message: '该申请单不可变更' }
      const { platform } = member
      const isJudged =
        Number(changes.billType) !== 2 && !!approversFor(platform, { ...application, ...changes }).length
      change(platform, application, changes, isJudged)
      return {}
    }),
    '/travel/travelApply/revokeBill': asks(['id'], ({ id }, member: Member) => ({
      isRevoked: withdrawChange(member, id),
    })),
    '/travel/travelApply/changeCancelBill': asks(['id'], ({ id }, member: Member) =>
      withdrawChange(member, id) ? {} : '该申请单没有待审批的变更',
    ),
    '/travel/travelApply/cancelBill': asks(['id'], ({ id }, member: Member) =>
      cancel(member, id) ? {} : { msg: '该申请单不可取消' },
    ),

    '/travel/travelApply/takeSnapshot': asks(['id'], ({ id, ...snapshot }, { platform }: Member) => {
      snapshotsOf(platform).set(id, snapshot)
      return {}
    }),
    '/travel/travelApply/deleteSnashotByApplyId': asks(['id'], ({ id }, { platform }: Member) => ({
      isDeleted: snapshotsOf(platform).delete(id),
    })),
  },
}
