/*
 * Keeps price inquiries in one map per platform, keyed by application number, and guards who may
 * file, read or cancel them. An entry is absent before the first filing, an object once filed and
 * null after a cancellation. Filing and cancelling need the member's own application, while
 * reading needs only one that the member may see. Once the staff route has set isTaken, an inquiry
 * can no longer be overwritten.
 */
import { asks, envelope, File, needs, refused, type Area, type Member } from '../area.ts'
import { findVisibleApplication } from '../rules/approval.ts'
import * as shapes from '../shapes/inquiries.ts'
import { applicationsOf, applicationState, type Application } from '../state/applications.ts'
import { inquiriesOf } from '../state/inquiries.ts'

/**
 * Numbers are matched within the member's company first; findVisibleApplication then decides
 * whether this member may see the match. Both failures give undefined, so callers can't tell them
 * apart.
 */
function findByNumber(member: Member, number: string): Application | undefined {
  const { platform, company } = member
  const application = applicationsOf(platform).find(
    ({ cid, travelApplyNum }) => cid === company.cid && travelApplyNum === number,
  )
  return application && findVisibleApplication(member, application.id)
}
const findOwn = (member: Member, number: string): Application | undefined => {
  const application = findByNumber(member, number)
  return application?.userId === member.user.userId ? application : undefined
}

interface Sent extends Record<string, unknown> {
  applicationNumber: string
  checkPriceOrderUserVOList?: { documentNumber?: string }[]
  checkPriceOrderCityVOList?: { destination?: string; departureDate?: string; checkInDate?: string }[]
}

/**
 * Returns the first mistake as a message, or an empty text when there is none. People are checked
 * before legs.
 */
function findMistake({ checkPriceOrderUserVOList: people = [], checkPriceOrderCityVOList: legs = [] }: Sent) {
  // The length test is needed because every() is true for an empty list.
  if (!people.length || !people.every(({ documentNumber }) => documentNumber)) return '出行人证件信息有误'
  // A leg needs a destination and at least one of the two dates.
  const isWhole = legs.every((leg) => leg.destination && (leg.departureDate || leg.checkInDate))
  return legs.length && isWhole ? '' : '询价行程有误'
}

const CANCELLED = '4'
const live: number[] = [applicationState.inEffect, applicationState.inReview]

/** Prices of journeys abroad. Whoever made the application asks, and may ask otherwise until somebody works on it. */
export const inquiries: Area = {
  members: {
    '/travel/checkPrice/saveCheckPrice': needs(shapes.inquiry, (sent: Sent, member: Member) => {
      const application = findOwn(member, sent.applicationNumber)
      if (!application || !live.includes(application.state)) return refused('该申请单不可询价')
      const mistake = findMistake(sent)
      if (mistake) return refused(mistake)
      const kept = inquiriesOf(member.platform)
      // Absent and null entries both pass, so a cancelled inquiry can be filed again.
      if (kept.get(sent.applicationNumber)?.isTaken) return refused('询价单已受理，不可修改')
      // The new inquiry replaces the old one whole; no earlier fields are merged in.
      kept.set(sent.applicationNumber, { ...sent })
      return envelope(null)
    }),
    '/travel/checkPrice/getCheckPriceByParam': asks(
      ['cid', 'applicationNumber'],
      ({ applicationNumber }, member: Member) => {
        const isSeen = !!findByNumber(member, applicationNumber)
        // Gives false when the application isn't visible and undefined when nothing was filed, and
        // both are refused below. A null passes, so a cancelled inquiry is answered with an empty
        // envelope.
        const kept = isSeen && inquiriesOf(member.platform).get(applicationNumber)
        // Whoever asks before there was any is refused.
        return kept || kept === null ? envelope(kept) : refused('询价单不存在')
      },
    ),
    '/travel/checkPrice/cancelCheckPrice': asks(
      ['applicationNumber', 'inquiryStatus'],
      ({ applicationNumber, inquiryStatus }, member: Member) => {
        const isOwn = inquiryStatus === CANCELLED && !!findOwn(member, applicationNumber)
        const kept = inquiriesOf(member.platform)
        if (!isOwn || !kept.get(applicationNumber)) return refused('询价单不存在')
        // Null instead of a deletion keeps a cancelled inquiry distinct from one never filed. A
        // second cancellation is refused, since null fails the test above.
        kept.set(applicationNumber, null)
        return envelope(null)
      },
    ),
  },
  everyone: {
    /** The staff begin to work on all that were filed. */
    '/sandbox/inquiries'(_: string, { platform }) {
      const all = inquiriesOf(platform)
      for (const inquiry of all.values()) if (inquiry) inquiry.isTaken = true
      // The answer lists cancelled numbers too, although those entries got no flag.
      return new File('application/json', JSON.stringify([...all.keys()]))
    },
  },
}
