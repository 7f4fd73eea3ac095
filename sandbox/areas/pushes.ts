/*
 * Takes the costs of finished applications through to their bills. Applications still to be handed
 * over are listed first, then judge rules on a push and received repeats that judgement before it
 * records one. Done pushes are shown by handedOver, and withdrawn takes a single bill back out of
 * one. The platform's list of pushes is the state these steps share. Picture jobs run beside them
 * in a map of their own: takePictures enters a job, percentOf reads it and the cancel request
 * flags it.
 */
import { setTimeout as pause } from 'node:timers/promises'
import {
  asks,
  asksAs,
  envelope,
  File,
  needs,
  page,
  refused,
  resultEnvelope,
  type Area,
  type Member,
} from '../area.ts'
import {
  countUnpushed,
  judge,
  push,
  PUSHES_A_MONTH,
  pushesLeft,
  settle,
  spentFor,
  sumOf,
  travellersLeft,
  unpushed,
} from '../rules/pushes.ts'
import { rowOfApplication } from '../rules/trip-costs.ts'
import * as shapes from '../shapes/costs.ts'
import { applicationsOf, type Application } from '../state/applications.ts'
import { hasSnapshot, takeSnapshot } from '../state/attachments.ts'
import { DAY, stamp } from '../state/clock.ts'
import { catchUp } from '../state/later.ts'
import { orderKind } from '../state/orders.ts'
import { pushesOf, reimbursementSystemOf, screenshotJobsOf, type Push } from '../state/pushes.ts'
import { receiversOf } from '../state/receivers.ts'
import { travelTypesOf } from '../state/travel-types.ts'

/**
 * Ids come as numbers or as text, so they go through String before they are compared. A missing or
 * empty userIdList leaves the choice of travellers to the listing.
 */
interface Choice {
  applyId: string | number
  userIdList?: (string | number)[]
}
type Query = Record<string, unknown> & { orderTypeIdList?: unknown[]; applyList?: Choice[] }

/**
 * Named applications come whatever has become of them, though only those of the kind that is asked for, if any; without names,
 * those that still have to be handed over.
 */
function found(member: Member, { applyList, applyType }: Query): Application[] {
  // Without names a missing applyType counts as 0, whereas with names it lets applications of
  // every kind through.
  if (!applyList) return unpushed(member, Number(applyType ?? 0))
  const named = applyList.map(({ applyId }) => String(applyId))
  // Rows keep the order of the stored applications, not that of the request, and a name that fits
  // no application of the member's company drops out silently.
  return applicationsOf(member.platform).filter(
    ({ id, cid, applyType: kind }) =>
      cid === member.company.cid &&
      named.includes(id) &&
      (applyType === undefined || Number(applyType) === Number(kind ?? 0)),
  )
}

const listed = asksAs('userId', ['cid', 'pageIndex', 'pageSize'], (query: Query, member) => {
  const { platform } = member
  const kinds = query.orderTypeIdList ?? []
  // Lists of cost items alone are a record of them, whatever has been handed over.
  const isRecord = kinds.map(Number).join() === String(orderKind.subsidy)
  const rows = found(member, query).map((application) => {
    const choice = query.applyList?.find(({ applyId }) => String(applyId) === application.id)
    const everybody = application.travelApplyUsers.map(({ userId }) => String(userId))
    const left = travellersLeft(platform, application)
    const named = choice?.userIdList?.map(String) ?? []
    // Named travellers win. Otherwise an application that was asked for by name shows everybody if
    // this is a record or nobody is left, and in the remaining cases those who are left. With
    // travellers 7 and 8, of whom 8 is left, a plain listing gives 8; once neither is left, naming
    // the application gives both.
    const userIds = named.length ? named : choice && (isRecord || !left.length) ? everybody : left
    // While somebody is left, orders that already have a reimburseStatus are held back, so that
    // they are not offered again. A record, or an application with nobody left, shows them too.
    const orders = spentFor(platform, application, kinds).filter(
      ({ replaceUserId, reimburseStatus }) =>
        userIds.includes(replaceUserId) && (isRecord || !left.length || !reimburseStatus),
    )
    const row = rowOfApplication(platform, application, orders, userIds)
    if (query.loadOrderList) return row
    return {
      ...row,
      applyUserList: row.applyUserList.map(({ orderList: _orders, ...traveller }) => traveller),
    }
  })
  return resultEnvelope(page(rows, partOf(query)))
})

/**
 * Turns a page number into an offset: pageIndex 2 with pageSize 10 gives 20, and pageIndex 0 gives
 * 0.
 */
const partOf = ({ pageIndex, pageSize }: Record<string, unknown>) => ({
  pageNum: Number(pageIndex) * Number(pageSize),
  pageSize,
})

const QUEUED = '单据生成中，请稍等几分钟后查看结果'

interface Sent extends Record<string, unknown> {
  expenseAccountDVDetail?: { id: string | number }[]
}

/**
 * Nothing is stored until push at the end, so a refusal on the way leaves no trace. A question
 * from judge does not stop the push here; it is put to the user by getPushApplyVerify beforehand.
 */
const received = asksAs('userId', ['cid', 'applyId', 'pushAmount'], (sent: Sent, member) => {
  const { platform } = member
  const ids = (sent.expenseAccountDVDetail ?? []).map(({ id }) => String(id))
  // One push may cover several applications, sent as '12,15'. An id that is not found adds no
  // orders, yet judge still gets it, with an empty order list.
  const applyIds = String(sent.applyId).split(',')
  const applications = applyIds.flatMap((id) => applicationsOf(platform).find((one) => one.id === id) ?? [])
  const orders = applications.flatMap((application) =>
    spentFor(platform, application).filter(({ id }) => ids.includes(id)),
  )
  const verdict = judge(
    member,
    applyIds.map((applyId) => ({
      applyId,
      orderIdList: orders.filter((order) => order.applyId === applyId).map(({ id }) => id),
    })),
  )
  if (verdict && 'refusal' in verdict) return refused(verdict.refusal)
  // The set counts a repeated id once: 5, 5, 6 needs two orders. An id that belongs to none of the
  // applications leaves fewer orders than ids and is refused.
  if (!ids.length || orders.length !== new Set(ids).size) return refused('未产生费用的申请单，无需报销')
  // The amounts are compared as text with two decimals, so for a sum of 120.5 '120.50' passes and
  // '120.5' does not.
  if (sumOf(orders).toFixed(2) !== sent.pushAmount) return refused('推单金额与订单金额不符')
  const receivers = receiversOf(member.company.cid)
  const isChosen = receivers.some(({ agentUserId }) => agentUserId === sent.agentUserId)
  // A choice is needed only between several receivers. A missing autopass counts as not set,
  // because Number makes NaN of it.
  if (receivers.length > 1 && !Number(sent.autopass) && !isChosen) return refused('请选择报账岗')
  push(
    member,
    orders,
    applications.map((application) => {
      const left = travellersLeft(platform, application)
      const own = orders.filter(({ applyId }) => applyId === application.id)
      // Those whose costs are in this push come first. A traveller with costs that are not in it
      // is in neither list and can be pushed later: if 1 has costs here, 2 has costs elsewhere and
      // 3 has none, the bill gets 1 and 3.
      const paid = left.filter((userId) => own.some(({ replaceUserId }) => replaceUserId === userId))
      // Whoever has cost nothing goes along with the others.
      const others = left.filter(
        (userId) => !spentFor(platform, application).some(({ replaceUserId }) => replaceUserId === userId),
      )
      return [application.id, [...paid, ...others]]
    }),
  )
  // The push is entered by now, but handedOver shows it only once its state is 'done'.
  return envelope(null, 200, QUEUED)
})

/**
 * Travellers on a bill find it as well as the one who pushed it, so withdrawn has to check for the
 * pusher itself.
 */
const ownPushes = ({ platform, company, user }: Member): Push[] =>
  pushesOf(platform).filter(
    ({ cid, userId, applications }) =>
      cid === company.cid &&
      (userId === user.userId || applications.some(({ userIds }) => userIds.includes(user.userId))),
  )

/** Older bills are history. */
const RECENT_DAYS = 90

const handedOver = asksAs('userId', ['cid', 'pageIndex', 'pageSize'], (query, member) => {
  const { platform } = member
  const since = stamp(Date.now() - RECENT_DAYS * DAY)
  // A queryType of 0 or none gives the pushes since that stamp, another number the older ones.
  // Each application on a push becomes a row of its own, with the pushed orders of the kinds asked
  // for.
  const rows = ownPushes(member)
    .filter(({ state, pushTime }) => state === 'done' && pushTime >= since === !Number(query.queryType ?? 0))
    .flatMap(({ applications, orderIds, pushTime, isAutomatic, isPaid }) =>
      applications.flatMap(({ applyId, userIds, ywId }) => {
        const application = applicationsOf(platform).find(({ id }) => id === applyId)
        if (!application) return []
        const orders = spentFor(platform, application, query.orderTypeIdList as unknown[]).filter(({ id }) =>
          orderIds.includes(id),
        )
        return {
          ...rowOfApplication(platform, application, orders, userIds),
          pushTime,
          ywId,
          ...(isAutomatic ? { pushAccountType: 0 } : {}),
          bzwc: isPaid ? '已完成' : '未完成',
          activitydDefName: isPaid ? '' : '财务初审',
          yhmc: isPaid ? '' : '周青',
        }
      }),
    )
  return envelope(page(rows, partOf(query)))
})

/** A bill comes back as a whole. */
const withdrawn = asksAs('userId', ['cid', 'ywid'], ({ ywid }, member) => {
  const { platform, user } = member
  // A ywid belongs to one application's bill within a push. A push that is not done yet, or was
  // withdrawn, is not found here.
  const pushed = ownPushes(member).find(
    ({ state, applications }) => state === 'done' && applications.some(({ ywId }) => ywId === ywid),
  )
  if (!pushed) return { state: 0, msg: '单据不存在或已撤回' }
  if (pushed.userId !== user.userId) return { state: 0, msg: '仅推单人可撤回' }
  if (pushed.isPaid) return { state: 0, msg: '报销单已完成，无法撤回' }
  // The other bills of the same push stay.
  const isOnBill = ({ ywId }: { ywId: string }) => ywId === ywid
  // The push is split: this copy takes the withdrawn bill, and the original keeps the rest. Its
  // orderIds are still those of the whole push until the next step narrows them.
  const back = { ...pushed, state: 'withdrawn' as const, applications: pushed.applications.filter(isOnBill) }
  const applyIds = back.applications.map(({ applyId }) => applyId)
  // Orders follow their application, limited to what was pushed. If the push holds 1, 2 and 3 and
  // the withdrawn application has 1, 2 and 9, the copy gets 1 and 2 and the original keeps 3.
  back.orderIds = applicationsOf(platform)
    .filter(({ id }) => applyIds.includes(id))
    .flatMap((application) => spentFor(platform, application))
    .flatMap(({ id }) => (pushed.orderIds.includes(id) ? id : []))
  pushed.applications = pushed.applications.filter((one) => !isOnBill(one))
  pushed.orderIds = pushed.orderIds.filter((id) => !back.orderIds.includes(id))
  // A push without bills is removed, which happens when its last bill is withdrawn.
  if (!pushed.applications.length) pushesOf(platform).splice(pushesOf(platform).indexOf(pushed), 1)
  pushesOf(platform).unshift(back)
  settle(platform, back)
  return { state: 1, msg: '撤回成功' }
})

// ---- pictures ----

const PICTURE_MS = 400

/** What a job has to do with: the applications, and their orders of the kinds that were asked for. */
function bills({ platform, company }: Member, { applyList = [], orderTypeIdList }: Query) {
  const named = applyList.map(({ applyId }) => String(applyId))
  const applications = applicationsOf(platform).filter(
    ({ id, cid }) => cid === company.cid && named.includes(id),
  )
  const orders = applications.flatMap((application) => spentFor(platform, application, orderTypeIdList))
  // The applications get a picture too, but subsidies do not. One application with two tickets and
  // a subsidy makes three pictures.
  return [
    ...applications.map(({ id, travelApplyNum: number }) => ({ id, number })),
    ...orders
      .filter(({ typeId }) => typeId !== orderKind.subsidy)
      .map(({ id, orderNum: number }) => ({ id, number })),
  ]
}

/**
 * The ids count in the order they were sent, so '12,15' and '15,12' are different jobs. Whoever
 * polls or cancels must send the list as it was at the start.
 */
const jobKey = ({ applyList = [] }: Query): string => applyList.map(({ applyId }) => applyId).join()

const STUCK_AT = 60
/**
 * A running job is measured by the clock and stops at 99, since its pictures are not stored before
 * it ends: three pictures take 1200 ms, so 600 ms gives 50. Without a job it is the share of
 * pictures that exist, two of three giving 66, and no bills give 0.
 */
function percentOf(member: Member, query: Query): number {
  const { platform } = member
  const job = screenshotJobsOf(platform).get(jobKey(query))
  if (job) {
    const percent = Math.min(99, Math.floor(((Date.now() - job.startedAt) / job.ms) * 100))
    return reimbursementSystemOf(platform).isStuck ? Math.min(STUCK_AT, percent) : percent
  }
  const all = bills(member, query)
  return Math.floor((all.filter(({ id }) => hasSnapshot(platform, id)).length / (all.length || 1)) * 100)
}

async function takePictures(query: Query, member: Member) {
  const { platform } = member
  const all = bills(member, query)
  if (!all.length) return refused('申请单不存在')
  const jobs = screenshotJobsOf(platform)
  const job = { startedAt: Date.now(), ms: all.length * PICTURE_MS, isCancelled: false }
  // A later request with the same key takes this place, while the earlier one goes on waiting with
  // its own job object.
  jobs.set(jobKey(query), job)
  const isGoing = () =>
    !job.isCancelled && (Date.now() < job.startedAt + job.ms || reimbursementSystemOf(platform).isStuck)
  // Looks again every 200 ms, which is how soon a cancellation or the end of being stuck is
  // noticed. With ref off, the wait does not keep the process alive.
  while (isGoing()) await pause(PICTURE_MS / 2, undefined, { ref: false })
  // Must be read before the job leaves the map, or percentOf would count stored pictures instead
  // of elapsed time.
  const percent = job.isCancelled ? percentOf(member, query) : 100
  // The map may hold a newer job under this key by now, and that one has to stay.
  if (jobs.get(jobKey(query)) === job) jobs.delete(jobKey(query))
  if (!job.isCancelled) for (const { id, number } of all) takeSnapshot(platform, id, number)
  return envelope({ total: 1, rows: [{ shotPercentVo: { percent } }] })
}

/** From the end of a trip to its bill. */
export const pushes: Area = {
  members: {
    '/travel/travelApply/getNoPushApplyPage': listed,
    '/travel/reimburse/getPushApplyVerify': needs(
      { pushApplyVerifyList: [{ applyId: 'value' }] },
      ({ pushApplyVerifyList }: { pushApplyVerifyList: Parameters<typeof judge>[1] }, member: Member) => {
        // No verdict answers 1, a question 2 with code 500 for the user to decide, and a refusal
        // ends the matter.
        const verdict = judge(member, pushApplyVerifyList)
        if (!verdict) return envelope(1)
        return 'question' in verdict ? envelope(2, 500, verdict.question) : refused(verdict.refusal)
      },
    ),
    '/travel/reimburse/callPushOrder': needs(shapes.push, received),
    '/travel/reimburse/getPushedApplyPage': handedOver,
    '/travel/orderCreate/tuiHuiWoDeBaoXiaoYiTuiSongList': needs(shapes.pushWithdrawal, withdrawn),
    '/travel/reimburse/getPushOrderRules': asksAs('userId', ['cid'], (_, member) =>
      envelope(
        travelTypesOf(member.platform)
          .filter(({ applyTypes, isStop }) => applyTypes.includes(0) && !isStop)
          .map(({ id, paramValue }) => ({
            paramValue,
            ext1: PUSHES_A_MONTH,
            ext2: pushesLeft(member, id),
          })),
      ),
    ),

    '/travel/reimburse/getScreenShotOneKey': needs(
      { cid: 'value', userId: 'value', uuid: 'value', applyList: [{ applyId: 'value' }] },
      takePictures,
    ),
    '/travel/reimburse/getPercentScreenShotOneKey': (query: Query, member: Member) =>
      envelope({ percent: percentOf(member, query) }),
    '/travel/reimburse/cancelScreenShotOneKey': (query: Query, { platform }: Member) => {
      const job = screenshotJobsOf(platform).get(jobKey(query))
      if (!job) return refused('没有正在进行的截图')
      // Only a flag: takePictures sees it at its next look, stores no pictures and clears the job
      // away itself.
      job.isCancelled = true
      return envelope(null)
    },
    '/travel/home/getNoPushApplyCount': asks(['cid'], (_, member: Member) =>
      resultEnvelope(countUnpushed(member)),
    ),
  },
  everyone: {
    /** What the reimbursement system does from now on: {refusal, ms, isStuck}. {done: true} ends what it works at. */
    '/sandbox/reimbursement': (text: string, { platform }) => {
      const { done, ...system } = JSON.parse(text) as { done?: boolean }
      // Settings that are left out keep their values, and done is taken off first so that it is
      // not stored as one of them.
      Object.assign(reimbursementSystemOf(platform), system)
      if (done) catchUp(platform, Infinity)
      return new File('application/json', JSON.stringify(reimbursementSystemOf(platform)))
    },
  },
}
