/*
 * Hands out what belongs to one application: its travellers, orders, changes and files. The
 * handlers first ask whether the member may see the application and, if not, mostly answer with
 * something empty instead of an error. The same handlers serve the current paths and those for the
 * archive; the difference lies in the `archiveYear` that is sent along. Deleting a file asks for
 * more than seeing it: the bill must be the member's own.
 */
import { asks, envelope, page, refused, resultEnvelope, type Area, type Member } from '../area.ts'
import { findOwnApplication } from '../rules/applications.ts'
import { findVisibleApplication } from '../rules/approval.ts'
import { findOwnOrder, findVisibleOrder, rowOfApplication } from '../rules/orders.ts'
import { attachmentsOf, dropAttachment } from '../state/attachments.ts'
import { changesTo } from '../state/change-log.ts'
import { orderKind, ordersOf } from '../state/orders.ts'

/**
 * `archiveYear` isn't among the required fields, so it may be undefined, and it is passed on as it
 * was sent, not turned into a text.
 */
const application = asks(
  ['id'],
  ({ id, archiveYear }, member: Member) => findVisibleApplication(member, id, archiveYear) ?? {},
)
const travellers = asks(
  ['id'],
  ({ id, archiveYear }, member: Member) =>
    findVisibleApplication(member, id, archiveYear)?.travelApplyUsers ?? [],
)
/**
 * Access is decided once, for the application; its orders are then picked by application and
 * company. `asks` has made `applyId` a text, which the strict comparison relies on.
 */
const orders = asks(['cid', 'applyId'], ({ applyId, archiveYear }, member: Member) =>
  findVisibleApplication(member, applyId, archiveYear)
    ? ordersOf(member.platform)
        .filter((order) => order.applyId === applyId && order.cid === member.company.cid)
        // Stays for recuperation have a list of their own.
        .filter(({ typeId }) => typeId !== orderKind.recuperation)
        .map(rowOfApplication)
    : [],
)
const changes = asks(['cid', 'applyId'], ({ applyId, archiveYear }, member: Member) => {
  const isSeen = !!findVisibleApplication(member, applyId, archiveYear)
  // Called without a part, `page` returns the whole log with its length as the total. Somebody who
  // may not see the application gets a total of 0 and no rows.
  return resultEnvelope(page(isSeen ? changesTo(member.platform, applyId) : []))
})

/** Whoever may see a bill sees what is attached to it. */
const isSeen = (member: Member, billId: string): boolean =>
  !!findVisibleApplication(member, billId) || !!findVisibleOrder(member, billId)

/**
 * Stricter than `isSeen`. It is handed to `dropAttachment` as a callback because the request names
 * just the file, and the bill it belongs to comes from there.
 */
const isOwn = (member: Member, billId: string): boolean =>
  !!findOwnApplication(member, billId) || !!findOwnOrder(member, billId)

/** What stands below an application: its files, orders and changes; and the same of past years. */
export const applicationDetails: Area = {
  members: {
    '/travel/flight/queryAttachmentImage': asks(['expenseId'], ({ expenseId }, member: Member) =>
      isSeen(member, expenseId) ? attachmentsOf(member.platform, expenseId) : [],
    ),
    '/travel/base/deletePicture': (id: string | number, member) =>
      dropAttachment(member.platform, String(id), (billId) => isOwn(member, billId))
        ? resultEnvelope(null)
        : resultEnvelope(null, 500, '附件不存在'),

    '/travel/travelApply/getTravelApplyUsers': travellers,
    '/travel/travelApply/getOrderListByApplyId': orders,
    '/travel/travelApply/getAllOrderListByApplyId': orders,
    '/travel/travelApply/getChangeLog': changes,
    /** Orders that are being reimbursed keep an application from being changed. */
    '/travel/travelApply/countCompanyBillItemByOrderId': (ids: unknown[], member) => ({
      data: ids.filter((id) => findVisibleOrder(member, id)?.reimburseStatus).length,
    }),

    '/travel/travelApply/getArchiveTravelApply': application,
    '/travel/travelApply/getArchiveTravelApplyUsers': travellers,
    '/travel/travelApply/getArchiveOrderListByApplyId': orders,
    '/travel/travelApply/getArchiveChangeLogPage': changes,

    /** The form makes a new application of it, which has no id yet. */
    '/travel/travelApply/quickCopyApplyInfo': asks(['id'], ({ id }, member: Member) => {
      const found = findVisibleApplication(member, id)
      // Without an id, `submit` treats the copy as new. The number is copied along, but as long as
      // the original is listed `submit` finds it taken and gives out another.
      return found ? envelope({ ...found, id: null }) : refused('该申请单不可复制')
    }),
  },
}
