/*
 * Serves applications for work at a site and the clock-ins that belong to them. One builder makes
 * both lists, which differ only in what isPushed must say, so an application stands in one or the
 * other. The two writing routes leave checks and changes to clockIn and setAmount, and turn the
 * text these return into a refusal, or into success if it is empty.
 */
import { asksAs, envelope, numberedPage, refused, type Area, type Member } from '../area.ts'
import { clockIn, clockInsFor, DISPATCH, isPushed, setAmount } from '../rules/clock-ins.ts'
import { applicationsIn, applicationState, travelsOn, type Application } from '../state/applications.ts'
import type { ClockIn } from '../state/clock-ins.ts'

const { inEffect, inReview, closed } = applicationState

/**
 * An application in review is listed only if it has a changeReason. A first application that still
 * waits for approval stays hidden.
 */
const isListed = ({ state, changeReason }: Application): boolean =>
  state === inEffect || state === closed || (state === inReview && !!changeReason)

const listOf = (arePushed: boolean) =>
  asksAs('userId', ['cid', 'pageNum', 'pageSize'], (query, { platform, company, user }) =>
    numberedPage(
      applicationsIn(platform).filter(
        (application) =>
          application.cid === company.cid &&
          application.applyType === DISPATCH &&
          isListed(application) &&
          isPushed(application) === arePushed &&
          (application.userId === user.userId || travelsOn(application, user.userId)),
      ),
      query,
    ),
  )

/**
 * The first ten characters of replenishTime are the key, so two clock-ins on one day share a list
 * and keep their order. Without clock-ins the result is an empty object.
 */
function byDay(all: ClockIn[]): Record<string, ClockIn[]> {
  const days: Record<string, ClockIn[]> = {}
  for (const one of all) (days[one.replenishTime.slice(0, 10)] ??= []).push(one)
  return days
}

const answerTo = (objection: string) => (objection ? refused(objection) : envelope(null))

/** Work at a site: its applications, and who was there when. */
export const dispatches: Area = {
  members: {
    '/travel/travelApply/getApplyListByOnsite': listOf(false),
    '/travel/travelOnsite/getApplyListByOnsitePush': listOf(true),
    '/travel/travelOnsite/travelOnsiteList': asksAs(
      'userId',
      ['cid', 'applyId'],
      ({ applyId }, { platform, user }) => envelope(byDay(clockInsFor(platform, applyId, user.userId))),
    ),
    '/travel/travelOnsite/submitOnsiteRecord': asksAs('userId', ['cid', 'applyId'], (sent, member: Member) =>
      answerTo(clockIn(member, sent)),
    ),
    '/travel/travelOnsite/updateTravelOnsiteRecordAmount': asksAs(
      'userId',
      ['cid', 'applyId', 'date', 'subsidyAmount'],
      (sent, member: Member) => answerTo(setAmount(member, sent)),
    ),
  },
}
