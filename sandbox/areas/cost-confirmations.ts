/*
 * Lets people list, inspect, submit, withdraw and print confirmations of what a finished trip has
 * cost. Open costs are derived from applications and confirmations on each request; only a
 * submission stores something, at the front of the shared list that confirmationsOf returns. That
 * order matters, because lastOf takes the first match for the latest, and its status decides
 * whether somebody may submit again. Lists and details are put together anew from the
 * confirmation, its application and the orders. A withdrawal takes the entry out of the list,
 * which opens the costs once more.
 */
import { asks, asksAs, envelope, needs, page, resultEnvelope, type Area, type Member } from '../area.ts'
import { findVisibleApplication, findVisibleBill, flowOf, hasApprover } from '../rules/approval.ts'
import { findBill } from '../rules/bills.ts'
import { settleCosts } from '../rules/cost-confirmations.ts'
import { isOver, mayPush, spentFor, sumOf } from '../rules/pushes.ts'
import { rowOfApplication } from '../rules/trip-costs.ts'
import * as shapes from '../shapes/costs.ts'
import { applicationsOf, travelsOn, type Application } from '../state/applications.ts'
import { stamp } from '../state/clock.ts'
import { confirmationState, confirmationsOf, type CostConfirmation } from '../state/cost-confirmations.ts'
import { logEnd, verdict } from '../state/flows.ts'
import { orderKind, type Order } from '../state/orders.ts'
import { findPerson, userRecord } from '../state/people.ts'
import { newId, type Platform } from '../state/platform.ts'
import { pushesOf } from '../state/pushes.ts'
import { travelTypesOf } from '../state/travel-types.ts'

const { inReview, agreed, rejected } = confirmationState
/**
 * The kinds of orders whose costs are confirmed. An order of another kind is neither summed nor
 * recorded in orderIds, because both start from costsOf.
 */
const kinds = [orderKind.flight, orderKind.hotel, orderKind.train, orderKind.subsidy]

/**
 * Narrows the trip's orders to those with this person as replaceUserId, so when two travel
 * together each confirmation covers one traveller's share.
 */
const costsOf = (platform: Platform, application: Application, userId: string): Order[] =>
  spentFor(platform, application, kinds).filter(({ replaceUserId }) => replaceUserId === userId)

/** The latest word on somebody's costs. */
const lastOf = (platform: Platform, applyId: string, userId: string): CostConfirmation | undefined =>
  confirmationsOf(platform).find((one) => one.applyId === applyId && one.userId === userId)

/**
 * Open means never confirmed, for which undefined stands, or rejected last time. A confirmation in
 * review or agreed blocks another one. The cast only quiets the type check of includes.
 */
const isOpen = (platform: Platform, applyId: string, userId: string): boolean =>
  [undefined, rejected].includes(lastOf(platform, applyId, userId)?.status as never)

/**
 * The userId here is the applicant's. Whose costs are meant is told separately, in applyUserList
 * or costCenterList, and the two can differ when somebody applied for others.
 */
const factsOf = ({ id, reason, startDate, endDate, userId }: Application) => ({
  applyId: id,
  reason,
  startDate,
  endDate,
  userId,
})

/** Nobody asks any more what was right about it. */
const isPaid = (platform: Platform, { id }: Application): boolean =>
  pushesOf(platform).some((push) => push.isPaid && push.applications.some(({ applyId }) => applyId === id))

/**
 * Gives one row for each finished, unpaid trip of the company on which at least one traveller's
 * costs are open. Returning an empty array inside flatMap drops the trip.
 */
const toConfirm = ({ platform, company, user }: Member) =>
  applicationsOf(platform).flatMap((application) => {
    // Whoever may push the trip sees it without having travelled. The travellers below are not
    // narrowed to the user, so fellow travellers with open costs show up as well.
    const isTheirs = mayPush(application, user.userId) || travelsOn(application, user.userId)
    if (application.cid !== company.cid || !isOver(application) || !isTheirs) return []
    if (isPaid(platform, application)) return []
    const applyUserList = application.travelApplyUsers
      .filter(({ userId }) => isOpen(platform, application.id, String(userId)))
      .map(({ userId, userCnName }) => {
        // After the filter above this is either undefined or a rejected confirmation. The first
        // becomes status 0 with no reason, the second shows its own status and why it was
        // rejected.
        const last = lastOf(platform, application.id, String(userId))
        const mobilePhone = findPerson(platform, String(userId))?.mobilePhone ?? ''
        return {
          userId,
          userCnName,
          mobilePhone,
          status: last?.status ?? 0,
          rejectReason: last?.rejectReason ?? '',
        }
      })
    return applyUserList.length ? { ...factsOf(application), applyUserList } : []
  })

/** Until somebody has decided. */
const canCallBack = (member: Member, { id, status, makerId }: CostConfirmation): boolean => {
  // The bill is found under the confirmation's own id. Without a bill or a flow the answer is
  // false, and a single turn beyond step 0 is enough to rule out a withdrawal.
  const bill = findBill(member.platform, member.company.cid, id)
  return (
    status === inReview &&
    makerId === member.user.userId &&
    !!bill &&
    !!flowOf(member.platform, bill)?.turns.every(({ step }) => step === 0)
  )
}

/**
 * Rejected confirmations are left out, since isOpen makes toConfirm list those costs again. The
 * application has to exist still, because the row takes its dates and reason from there.
 */
const confirmed = (member: Member) =>
  confirmationsOf(member.platform).flatMap((one) => {
    const application = applicationsOf(member.platform).find(({ id }) => id === one.applyId)
    // An applicant can confirm a traveller's costs, so both the person concerned and the maker
    // find the confirmation in their list.
    const isTheirs = [one.userId, one.makerId].includes(member.user.userId)
    if (!application || one.cid !== member.company.cid || !isTheirs || one.status === rejected) return []
    return {
      ...factsOf(application),
      expenseConfirmId: one.id,
      status: one.status,
      canCallback: canCallBack(member, one),
      totalAmount: one.totalAmount,
      applyUserList: [
        { userId: one.userId, userCnName: findPerson(member.platform, one.userId)?.userCnName },
      ],
    }
  })

/**
 * A status of 0, or one that is no number, lists what is still to confirm. Any other number lists
 * the confirmations in every state but rejected, not just those in the state asked for.
 */
const listed = asksAs('userId', ['cid', 'status', 'pageNum', 'pageSize'], (query, member) =>
  resultEnvelope(page<object>(Number(query.status) ? confirmed(member) : toConfirm(member), query)),
)

/**
 * Serves the form before submission and the stored confirmation after it. With a confirmation
 * given, its values go before those of the application and the person's record; the fallbacks
 * apply only to null or undefined, so an empty text that was stored stays empty.
 */
function detailsOf(member: Member, application: Application, userId: string, one?: CostConfirmation) {
  const { platform } = member
  // A stored confirmation shows only the orders it was made for. Costs that were added to the trip
  // afterwards don't change its amounts.
  const orders = costsOf(platform, application, userId).filter(({ id }) => !one || one.orderIds.includes(id))
  // Splits the total by kind: a flight of 800 and a subsidy of 200 give a totalAmount of 1000, a
  // comPayAmount of 800 and a selfPayAmount of 200.
  const isSupplement = ({ typeId }: Order) => typeId === orderKind.subsidy
  const person = findPerson(platform, userId)!
  const { costCenterId, costCenterName } = userRecord(platform, person, application.cid)
  const { startCity, endCity, travelType, travelTypeId } = application
  const row = rowOfApplication(platform, application, orders, [userId])
  return {
    ...factsOf(application),
    startCity,
    endCity,
    travelType,
    travelTypeId,
    wbs: one?.wbs ?? application.costItemID ?? '',
    wbsName: one?.wbsName ?? application.costItemName ?? '',
    remark: one?.remark ?? '',
    totalAmount: sumOf(orders),
    comPayAmount: sumOf(orders.filter((order) => !isSupplement(order))),
    selfPayAmount: sumOf(orders.filter(isSupplement)),
    costShare: false,
    costCenterList: [
      {
        userId,
        ownCompName: one?.costCenterName ?? costCenterName,
        costCenterId: one?.costCenterId ?? costCenterId,
        // Some departments are not in the accounts yet.
        costCenterCode: one?.costCenterCode ?? (costCenterId.endsWith('01') ? `CW${costCenterId}` : ''),
      },
    ],
    applyUserList: row.applyUserList.map((traveller) => ({
      ...traveller,
      bankAccount: one?.bankAccount ?? '',
      bankName: one?.bankName ?? '',
    })),
    ...(one && { expenseConfirmId: one.id, status: one.status, canCallback: canCallBack(member, one) }),
  }
}

/**
 * Looks up a stored confirmation if expenseConfirmId is sent, and otherwise prepares the form for
 * an application and a traveller. What doesn't exist and what the member may not see get the same
 * answer.
 */
function details(query: Record<string, unknown>, member: Member) {
  const { platform } = member
  const missing = resultEnvelope(null, 500, '费用确认单不存在')
  if (query.expenseConfirmId) {
    const one = confirmationsOf(platform).find(({ id }) => id === String(query.expenseConfirmId))
    const application = one && applicationsOf(platform).find(({ id }) => id === one.applyId)
    if (!application || !findVisibleBill(member, one.id)) return missing
    return resultEnvelope(detailsOf(member, application, one.userId, one))
  }
  // The userId comes from the query and need not be the member's own, but it must belong to a
  // traveller on an application that the member can see.
  const application = findVisibleApplication(member, String(query.id))
  const userId = String(query.userId)
  return application && travelsOn(application, userId)
    ? resultEnvelope(detailsOf(member, application, userId))
    : missing
}

const answer = (code: number, msg: string, data: unknown = null) => ({ code, data, msg })

/**
 * The checks run one after another and the first that fails gives the answer. Nothing is stored or
 * settled until all have passed.
 */
const submitted = asks(
  ['cid', 'applyId', 'userId', 'totalAmount', 'costCenterId', 'costCenterCode', 'bankAccount', 'bankName'],
  (sent, member: Member) => {
    const { platform, user, company } = member
    const { applyId, userId, costCenterId } = sent
    const application = findVisibleApplication(member, applyId)
    if (!application || !isOver(application) || !travelsOn(application, userId))
      return answer(500, '申请单不可确认费用')
    // The applicant may confirm for a traveller, and a traveller for themselves. The makerId
    // stored below keeps who it was, and canCallBack lets only that person withdraw.
    if (![application.userId, userId].includes(user.userId)) return answer(500, '仅可确认本人的费用')
    if (!isOpen(platform, applyId, userId)) return answer(500, '费用已确认，请勿重复提交')
    const orders = costsOf(platform, application, userId)
    // Compares with the sum the user has seen, as text with two decimals: 1000 must arrive as
    // '1000.00', and '1000' is refused. A cost added in the meantime makes the texts differ.
    if (!orders.length || sumOf(orders).toFixed(2) !== sent.totalAmount)
      return answer(500, '费用金额已变更，请刷新后重试')
    if (!sent.costCenterCode || !sent.bankAccount || !sent.bankName) return answer(500, '请补全费用信息')
    if (!company.costCenters.some(({ id, isStopped }) => id === costCenterId && !isStopped))
      return answer(500, '该费用归属部门不可用')
    // Without an approver for this cost center nobody would decide, so the confirmation counts as
    // agreed at once.
    const hasToWait = hasApprover(platform, { cid: company.cid, userId: user.userId }, [costCenterId])
    // What was sent is spread first, so the fields below replace it: the caller can't choose id,
    // status or makerId, and the total becomes a number again.
    const confirmation: CostConfirmation = {
      ...sent,
      id: newId(platform),
      cid: company.cid,
      applyId,
      userId,
      makerId: user.userId,
      costCenterId,
      status: hasToWait ? inReview : agreed,
      rejectReason: '',
      date: stamp(),
      totalAmount: sumOf(orders),
      orderIds: orders.map(({ id }) => id),
    }
    // Goes to the front, because lastOf relies on the latest coming first.
    confirmationsOf(platform).unshift(confirmation)
    settleCosts(platform, confirmation)
    return answer(200, '提交成功', confirmation.id)
  },
)

/**
 * Returns a complaint, or an empty text on success, which both callback routes turn into 500 or
 * 200. The entry leaves the list last, after logEnd and settleCosts have received it. From then on
 * lastOf finds an older confirmation or none.
 */
function callBack(billId: string, member: Member): string {
  const all = confirmationsOf(member.platform)
  const one = all.find(({ id }) => id === billId)
  if (!one || !canCallBack(member, one)) return '费用确认单已审批，无法撤回'
  logEnd(member.platform, one, verdict.withdrawn)
  settleCosts(member.platform, one, true)
  all.splice(all.indexOf(one), 1)
  return ''
}

/** A page with nothing on it: enough for whatever opens documents. */
const PDF = [
  '%PDF-1.4',
  '1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj',
  '2 0 obj<</Type/Pages/Kids[3 0 R]/Count 1>>endobj',
  '3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]>>endobj',
  'trailer<</Root 1 0 R>>',
].join('\n')

/** What a trip has cost, confirmed by its traveller and agreed to by the department that pays. */
export const costConfirmations: Area = {
  members: {
    '/travel/expenseConfirm/getExpenseConfirmCount': asksAs('userId', ['cid'], (_, member) =>
      resultEnvelope({ unConfirmCount: toConfirm(member).length, confirmCount: confirmed(member).length }),
    ),
    '/travel/expenseConfirm/getPage': listed,
    '/travel/expenseConfirm/detail': details,
    '/travel/expenseConfirm/submit': needs(shapes.costConfirmation, submitted),
    '/travel/expenseConfirm/callback': needs(
      shapes.confirmationWithdrawal,
      asks(['billId'], ({ billId }, member: Member) => {
        const complaint = callBack(billId, member)
        return answer(complaint ? 500 : 200, complaint)
      }),
    ),
    '/travel/api/qarn/callbackExpense': needs(
      shapes.confirmationWithdrawal,
      asks(['billId'], ({ billId }, member: Member) => {
        // The same withdrawal as in the route above, answered in the form that envelope builds.
        const complaint = callBack(billId, member)
        return envelope(null, complaint ? 500 : 200, complaint)
      }),
    ),
    '/travel/expenseConfirm/generatePdfFile': asks(['id'], ({ id }, member: Member) => {
      // Only an agreed confirmation whose bill the member can see yields a document, sent as
      // base64 text. An unknown id gets the same refusal as one still in review.
      const one = confirmationsOf(member.platform).find((known) => known.id === id)
      return one?.status === agreed && findVisibleBill(member, id)
        ? resultEnvelope(Buffer.from(PDF).toString('base64'))
        : resultEnvelope(null, 500, '审批通过后方可生成PDF')
    }),
    '/travel/base/getManagementparameterslist': asks(['cid', 'id'], ({ id }, { platform }) =>
      travelTypesOf(platform).filter((type) => type.id === id),
    ),
  },
}
