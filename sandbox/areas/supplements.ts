/*
 * Lists costs that wait for confirmation, shows them for one application, and turns them into a
 * bill. A cost without a push is waiting and one with a push is confirmed; costsOf draws that line
 * for the list, the details and the confirmation alike. Confirming runs through a chain of
 * refusals before anything is written, then stores the bill at the front of the platform's pushes
 * and settles it. The list reads the bill back to show payment and failure.
 */
import { asks, asksAs, needs, page, resultEnvelope, type Area, type Member } from '../area.ts'
import { findVisibleApplication } from '../rules/approval.ts'
import { mayPush, settle, spentFor, sumOf } from '../rules/pushes.ts'
import { rowOfApplication } from '../rules/trip-costs.ts'
import { applicationsOf, travelsOn, type Application } from '../state/applications.ts'
import { stamp } from '../state/clock.ts'
import { standardsOf } from '../state/cost-types.ts'
import { orderKind, type Order } from '../state/orders.ts'
import { readParameter } from '../state/parameters.ts'
import { newId, type Platform } from '../state/platform.ts'
import { pushesOf, reimbursementSystemOf, type Push } from '../state/pushes.ts'
import { receiversOf } from '../state/receivers.ts'
import { tripEndsOf } from '../state/trip-ends.ts'

/**
 * Whether an order carries a push is the only test, so asking once with false and once with true
 * yields every cost exactly once.
 */
const costsOf = (platform: Platform, application: Application, isConfirmed: boolean): Order[] =>
  spentFor(platform, application, [orderKind.subsidy]).filter(({ push }) => !!push === isConfirmed)

/** What the company pays by the day nobody has advanced. */
const isAdvanced = ({ cid, costTypeId }: Order): boolean => {
  // Money counts as advanced by the traveller when the cost type has no standards, or when it has
  // some but is typed.
  const { standards, isTyped } = standardsOf(cid, String(costTypeId))
  return !standards.length || !!isTyped
}

function rowOf(platform: Platform, application: Application, orders: Order[]) {
  // The ids become strings here and again below, because orders hold the traveller as text in
  // replaceUserId.
  const everybody = application.travelApplyUsers.map(({ userId }) => String(userId))
  const row = rowOfApplication(platform, application, orders, everybody)
  return {
    ...row,
    orderTotalCount: orders.length,
    applyUserList: row.applyUserList.map((traveller) => ({
      ...traveller,
      selfPayAmount: sumOf(
        orders.filter((order) => order.replaceUserId === String(traveller.userId) && isAdvanced(order)),
      ),
    })),
  }
}

/**
 * The first match wins. New bills are put at the front, so this is the latest one that was not
 * withdrawn.
 */
const billOf = (platform: Platform, applyId: string): Push | undefined =>
  pushesOf(platform).find(
    ({ state, applications }) =>
      state !== 'withdrawn' && applications.some((application) => application.applyId === applyId),
  )

const listed = asksAs('userId', ['cid', 'pageNum', 'pageSize', 'status'], (query, member) => {
  const { platform, company, user } = member
  // The status is read as a number: 0 or an empty text asks for waiting costs, 1 for confirmed
  // ones.
  const isConfirmed = !!Number(query.status)
  const rows = applicationsOf(platform)
    .filter(
      (application) =>
        application.cid === company.cid &&
        (mayPush(application, user.userId) || travelsOn(application, user.userId)),
    )
    .flatMap((application) => {
      // An application with no costs of the wanted kind gives no row, which also guarantees the
      // first order that is read below.
      const orders = costsOf(platform, application, isConfirmed)
      if (!orders.length) return []
      const bill = billOf(platform, application.id)
      return {
        ...rowOf(platform, application, orders),
        ywId: isConfirmed ? orders[0]!.ywBillId : '',
        bzwc: isConfirmed ? (bill?.isPaid ? '已完成' : '未完成') : '',
        pushErrorMsg: bill?.state === 'failed' ? bill.rejectReason : '',
      }
    })
  return resultEnvelope(page(rows, query))
})

const details = asks(['id'], ({ id }, member: Member) => {
  const { platform } = member
  const application = findVisibleApplication(member, id)
  if (!application) return resultEnvelope(null, 500, '申请单不存在')
  // The list parts what waits from what is confirmed; the trip itself has all of it.
  const all = [false, true].flatMap((isConfirmed) => costsOf(platform, application, isConfirmed))
  // The list leaves these out; isChangeReason becomes 1 when there is a reason and 0 when it is
  // empty or missing.
  const { startCity, endCity, changeReason, state } = application
  return resultEnvelope({
    ...rowOf(platform, application, all),
    startCity,
    endCity,
    changeReason,
    isChangeReason: Number(!!changeReason),
    applyState: state,
  })
})

const confirmed = asksAs('userId', ['cid', 'applyId', 'agentUserId'], (sent, member) => {
  const { platform, company, user } = member
  const refuse = (reason: string) => resultEnvelope(null, 500, reason)
  // Several ids come joined by commas. Those that cannot be seen vanish here, and the count in the
  // next check reveals it: for "5,7" with 7 not visible, one application stands against two ids
  // and the whole request is refused.
  const applications = sent.applyId.split(',').flatMap((id) => findVisibleApplication(member, id) ?? [])
  if (!applications.length || applications.length !== sent.applyId.split(',').length)
    return refuse('申请单不存在')
  if (!applications.every((application) => mayPush(application, user.userId)))
    return refuse('您不是制单人，无法确认补录')
  if (!applications.every(({ id }) => tripEndsOf(platform).has(id))) return refuse('需先操作出差结束确认')
  // More than one application needs the company's parameter to be the text 'true'; a single one
  // passes without it.
  if (applications.length > 1 && readParameter(platform, company.cid, 'IS_MERGE_PUSH_ACCOUNT') !== 'true')
    return refuse('请逐张确认申请单')
  if (new Set(applications.map(({ travelTypeId }) => travelTypeId)).size > 1)
    return refuse('请选择相同出差类别的申请单进行补录确认')
  // One list of costs for each application, kept apart so that the next checks can judge every
  // application on its own.
  const orders = applications.map((application) => costsOf(platform, application, false))
  if (!orders.every((own) => own.length)) return refuse('没有待确认的补录')
  // Each application is reduced to whether it has any advanced cost. One with and one without give
  // the set true and false, of size 2, and are refused; two alike give size 1 and pass.
  if (new Set(orders.map((own) => own.some(isAdvanced))).size > 1)
    return refuse('请选择同为个人垫付或非垫付的申请单进行合并确认')
  // A company without receivers needs no choice; otherwise the agent sent must be one of them.
  const receivers = receiversOf(company.cid)
  if (receivers.length && !receivers.some(({ agentUserId }) => agentUserId === sent.agentUserId))
    return refuse('请选择计财域接收人')
  // One number is made for the whole bill, and each of its applications carries the same one.
  const ywId = `BX${newId(platform)}`
  // A refusal does not stop the bill from being stored. It is kept as failed with the reason,
  // which the list shows as pushErrorMsg.
  const { refusal } = reimbursementSystemOf(platform)
  const bill: Push = {
    cid: company.cid,
    userId: user.userId,
    applications: applications.map(({ id, travelApplyUsers }) => ({
      applyId: id,
      userIds: travelApplyUsers.map(({ userId }) => String(userId)),
      ywId,
    })),
    orderIds: orders.flat().map(({ id }) => id),
    pushTime: stamp(),
    ...(refusal ? { state: 'failed', rejectReason: refusal } : { state: 'done' }),
  }
  // The newest bill goes to the front because billOf takes the first match.
  pushesOf(platform).unshift(bill)
  settle(platform, bill)
  return resultEnvelope(null, 200, '补录确认成功')
})

/** Costs that people have entered by hand become a bill once they have confirmed them. */
export const supplements: Area = {
  members: {
    '/travel/travelApply/getAdditionalApplyPage': listed,
    '/travel/travelApply/confirmedAdditionalDetail': details,
    '/travel/travelApply/confirmAdditionalApply': needs(
      { cid: 'value', userId: 'value', applyId: 'value' },
      confirmed,
    ),
  },
}
