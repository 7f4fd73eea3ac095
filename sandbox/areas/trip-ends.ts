/*
 * Lets whoever filed a trip confirm that it has ended, after showing which trips wait for that and
 * what was spent on them. A confirmation is kept in tripEndsOf under the application's id, and its
 * presence there decides in which half of the list a trip appears. Confirming also marks the
 * application itself. Later confirmations of the same trip are refused, so the first entry stands.
 */
import { asks, asksAs, needs, page, resultEnvelope, type Area, type Member } from '../area.ts'
import { findVisibleApplication } from '../rules/approval.ts'
import { isOver, mayPush, spentFor } from '../rules/pushes.ts'
import { rowOfApplication } from '../rules/trip-costs.ts'
import { unfinishedOf } from '../rules/unfinished.ts'
import * as shapes from '../shapes/costs.ts'
import { applicationsOf, applicationState, travelsOn } from '../state/applications.ts'
import { hasSnapshot } from '../state/attachments.ts'
import { dayFromNow } from '../state/clock.ts'
import { orderKind } from '../state/orders.ts'
import { readParameter } from '../state/parameters.ts'
import { tripEndsOf } from '../state/trip-ends.ts'

const { inEffect, inReview, closed } = applicationState

const listed = asksAs('userId', ['cid', 'pageNum', 'pageSize', 'isConfirmed'], (query, member) => {
  const { platform, company, user } = member
  // Only trips that have begun and aren't cancelled are listed, for their travellers or for those
  // who may push them. Number comes before `!!` because the text '0' would otherwise count as
  // true.
  const rows = applicationsOf(platform).filter(
    (application) =>
      application.cid === company.cid &&
      application.applyType === 0 &&
      ([inEffect, inReview, closed] as number[]).includes(application.state) &&
      !application.isCanceledTrip &&
      application.startDate.slice(0, 10) <= dayFromNow(0) &&
      (mayPush(application, user.userId) || travelsOn(application, user.userId)) &&
      tripEndsOf(platform).has(application.id) === !!Number(query.isConfirmed),
  )
  // The flag tells clients as 1 or 0 whether there is a reason; the reason itself stays in the
  // row.
  const told = rows.map((row) => ({ ...row, isChangeReason: Number(!!row.changeReason) }))
  return page(told, query)
})

const { flight, hotel, train, car } = orderKind

const details = asks(['id'], ({ id }, member: Member) => {
  const { platform } = member
  const application = findVisibleApplication(member, id)
  if (!application) return resultEnvelope(null, 500, '申请单不存在')
  const everybody = application.travelApplyUsers.map(({ userId }) => String(userId))
  // Cars count towards the costs shown here, whereas the confirmation below asks for no pictures
  // of them.
  const orders = spentFor(platform, application, [flight, hotel, train, car])
  const { startCity, endCity, changeReason, state } = application
  // applyConfirm stays null until the trip's end has been confirmed.
  return resultEnvelope({
    applyInfo: {
      ...rowOfApplication(platform, application, orders, everybody),
      startCity,
      endCity,
      changeReason,
      isChangeReason: Number(!!changeReason),
      applyState: state,
    },
    applyConfirm: tripEndsOf(platform).get(id) ?? null,
  })
})

/** A trip that names the hour of its end is over from the next day on, the others on their last day. */
function endsLater({ endDate }: { endDate: string }): boolean {
  // An end of "2025-03-10 18:00" is still ahead throughout the 10th and past on the 11th.
  // "2025-03-10" gets the clock 00:00 and is past on the 10th already.
  const [day = '', clock = '00:00'] = endDate.slice(0, 16).split(' ')
  const today = dayFromNow(0)
  return day > today || (day === today && clock !== '00:00')
}

/**
 * The fixed width lets start and end be compared as text in the order of time.
 */
const MOMENT = /^\d{4}-\d{2}-\d{2} \d{2}:\d{2}$/

/**
 * Runs through all refusals before it writes, so a refused confirmation leaves both the trip ends
 * and the application as they were.
 */
const confirmed = asksAs('userId', ['applyId', 'startTime', 'endTime'], (sent, member) => {
  const { platform, user, company } = member
  const refuse = (reason: string) => resultEnvelope(null, 500, reason)
  const { applyId, startTime, endTime } = sent
  const application = findVisibleApplication(member, applyId)
  // An application that isn't found gives undefined here and meets the same refusal. Fellow
  // travellers may see the trip, but only its filer gets past this line.
  if (application?.userId !== user.userId) return refuse('您不是申请单制单人，无法进行结束确认')
  if (tripEndsOf(platform).has(applyId)) return refuse('该申请单已确认结束')
  // Either sign is enough: isOver accepts the application, or its end date has passed.
  if (!isOver(application) && endsLater(application)) return refuse('您的申请单未结束，无法进行结束确认')
  if (unfinishedOf(platform, application).length) return refuse('您存在未完结的订单，无法进行结束确认')
  if (!MOMENT.test(startTime) || !MOMENT.test(endTime) || startTime > endTime)
    return refuse('实际出差时间有误')
  const setting = (name: string) => readParameter(platform, company.cid, name)
  // Pictures are required only if the control is 'true' and the option is something other than
  // '0', '1' or empty. A missing option reads as empty and so demands none.
  const mustBePictured =
    setting('IS_ORDER_SCREEN_SHOT_CONTROL') === 'true' &&
    !['0', '1', ''].includes(setting('ORDER_SCREEN_SHOT_PUSH_OPTION') ?? '')
  const bookings = spentFor(platform, application, [flight, hotel, train])
  // The application needs a snapshot of its own, beside one for each flight, hotel and train
  // order.
  if (mustBePictured && ![application, ...bookings].every(({ id }) => hasSnapshot(platform, id)))
    return refuse('申请单及所有订单需先截图')
  tripEndsOf(platform).set(applyId, {
    startTime,
    endTime,
    realWork: Number(sent.realWork),
    isCar: Number(sent.isCar),
    isTrafficCar: Number(sent.isTrafficCar),
    isWorkMeal: Number(sent.isWorkMeal),
  })
  // By this its card knows that nobody may change it any more.
  application.isConfirmed = 1
  return resultEnvelope('出差结束确认成功')
})

/** Whoever filed a trip says when it was over, and what the company has provided on the way. */
export const tripEnds: Area = {
  members: {
    '/travel/travelApply/getTravelApplyList': listed,
    '/travel/travelApply/confirmedDetail': details,
    '/travel/travelApply/confirmTravelApply': needs(shapes.tripEnd, confirmed),
    '/travel/orderCreate/getOrderingCountByApplyId': asks(
      ['cid', 'applyId'],
      ({ applyId }, member: Member) => {
        const application = findVisibleApplication(member, applyId)
        return application ? unfinishedOf(member.platform, application).length : 0
      },
    ),
  },
}
