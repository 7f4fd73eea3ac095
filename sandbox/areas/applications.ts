/*
 * Takes in travel applications, finds them again and supplies the travel types and cost centers
 * for their form. `submit` checks what was sent, settles its number and state, and puts the result
 * at the head of the platform's list, replacing an earlier version. Lists start from
 * `ownApplications`, which holds back what the member may not see; `found` adds the search fields,
 * and `listed` and `linkable` cut pages from that. `chosenFrom` selects for the home page or a
 * booking, with what `bookable` adds. Submitting and deleting edit the platform's list in place.
 */
import { asks, asksAs, envelope, needs, page, type Area, type Member } from '../area.ts'
import {
  findClash,
  findMistake,
  findOwnApplication,
  withWholeTravellers,
  type Sent,
} from '../rules/applications.ts'
import { findVisibleApplication, needsApproval } from '../rules/approval.ts'
import { isUnread } from '../rules/booking.ts'
import { isExempt } from '../rules/cars.ts'
import { canHold, findVisibleOrder } from '../rules/orders.ts'
import * as shapes from '../shapes/applications.ts'
import {
  applicationsIn,
  applicationsOf,
  applicationState,
  newApplication,
  newApplicationNumber,
  travellersOf,
  travelsOn,
  type Application,
} from '../state/applications.ts'
import { replaceAttachments } from '../state/attachments.ts'
import { stamp } from '../state/clock.ts'
import { creditOf } from '../state/duties.ts'
import { withInquiry } from '../state/inquiries.ts'
import { newId, type Platform } from '../state/platform.ts'
import { byCategory, byMatter, travelTypesOf } from '../state/travel-types.ts'

/** An applicant who only keeps a draft says so by this. */
const DRAFT = 5

const { draft, inReview, inEffect, rejected, cancelled } = applicationState
/** Who has cancelled an application, or got it back, may hand it in again. */
const isOpen = ({ state }: Application): boolean => ([draft, rejected, cancelled] as number[]).includes(state)

/**
 * The pictures are split off so that they go to the attachments and not into the application's
 * record; without any, the list is empty.
 */
function submit({ pictureData = [], ...sent }: Sent, member: Member) {
  shapes.checkRecord(sent)
  const { platform, company, user } = member
  const { cid } = company
  const { userId, userCnName } = user
  const kind = Number(sent.billType)
  // A draft needs the right shape and nothing more, so it can be kept while it still has mistakes.
  // They are looked for once it is handed in under another `billType`.
  const mistake = kind === DRAFT ? '' : findMistake(platform, cid, { ...sent, pictureData })
  if (mistake) return { message: mistake }
  const earlier = sent.id ? findOwnApplication(member, String(sent.id)) : undefined
  // An id that isn't found among the member's own, or whose application isn't open, ends here.
  // Further down, a missing `earlier` therefore means a new application, never an unknown id.
  if (sent.id && !(earlier && isOpen(earlier))) return { message: '该申请单不可修改' }

  // Its budget has been held under the number that the app gave it.
  const isTaken = applicationsOf(platform).some(
    ({ travelApplyNum }) => travelApplyNum === sent.travelApplyNum,
  )
  // A number in use by any application isn't given again. This also holds when an application is
  // handed in anew under its own number, but then the number of `earlier` comes first anyway. An
  // empty text makes the `||` below move on to a new number.
  const ownNumber = isTaken ? undefined : String(sent.travelApplyNum ?? '')
  const costCenters = sent.travelApplyDetail?.map(({ costCenterId }) => costCenterId) ?? []
  // Approval is needed if the rules ask for it and the application isn't exempt. Otherwise it
  // takes effect at once.
  const isJudged = needsApproval(platform, { cid, userId }, costCenters) && !isExempt(platform, cid, sent)
  // Id, number and date of creation survive from the earlier version, while `submitDate` is set
  // anew, for drafts as well. Being a draft outweighs the judgement: with a `billType` of 5 the
  // state is draft even if approval would be needed. The reason of a former change is emptied.
  const application = newApplication(
    earlier,
    { ...withWholeTravellers(platform, cid, sent), changeReason: '' },
    {
      id: earlier?.id ?? newId(platform),
      travelApplyNum: earlier?.travelApplyNum || ownNumber || newApplicationNumber(platform),
      cid,
      userId,
      user: { userId, userCnName },
      state: kind === DRAFT ? draft : isJudged ? inReview : inEffect,
      createDate: earlier?.createDate ?? stamp(),
      submitDate: stamp(),
    },
  )
  const all = applicationsOf(platform)
  // `indexOf` compares by identity, so `earlier` must be the very object in the list, not a copy:
  // for -1, `splice` would take out the last application instead.
  if (earlier) all.splice(all.indexOf(earlier), 1)
  // Newest first: lists that don't sort, such as those here, show it at the top.
  all.unshift(application)
  // Runs without pictures, too, then with an empty list: what is sent stands for the whole set of
  // files, not for additions.
  replaceAttachments(platform, application.id, pictureData)
  return { id: application.id, travelApplyNum: application.travelApplyNum }
}

/** People see what they made and where they travel along; drafts are nobody else's business. */
const ownApplications = ({ platform, company, user }: Member, year?: unknown): Application[] =>
  applicationsIn(platform, year)
    .filter(
      (application) =>
        application.cid === company.cid &&
        (application.userId === user.userId ||
          (travelsOn(application, user.userId) && application.state !== draft)),
    )
    .map((application) => withInquiry(platform, application))

const found = (query: Record<string, unknown>, member: Member): Application[] => {
  // A field that is missing and one that is empty both become "", which filters nothing: any text
  // includes it, and any date is at or after it.
  const wanted = (name: string): string => String(query[name] ?? '')
  // A single `applyType` takes precedence over the list in `applyTypeIn`. With neither, the list
  // is empty and all types fit.
  const types = wanted('applyType') ? [query.applyType] : ((query.applyTypeIn as unknown[]) ?? [])
  return ownApplications(member, query.archiveYear).filter((application) => {
    const { applyType, state, orderReimburseStatus, reiType, reason, startCity, endCity } = application
    // The keys are the names of the query's fields, which is why `reiType` stands under `model`.
    // These must be equal; those in `holding` need just contain what was sent.
    const equal = { state, orderReimburseStatus, model: reiType }
    const holding = { reason, startCity, endCity, travelName: travellersOf(application) }
    // Cut to the day, so that a trip starting at 09:00 on the last wanted day still fits. Dates
    // are compared as texts, which works for year-month-day, and "9999" comes after any of them.
    const startDate = application.startDate.slice(0, 10)
    return (
      (!types.length || types.map(Number).includes(applyType)) &&
      Object.entries(equal).every(([name, value]) => ['', String(value)].includes(wanted(name))) &&
      Object.entries(holding).every(([name, value]) => value.includes(wanted(name))) &&
      startDate >= wanted('earlyStartDate') &&
      startDate <= (wanted('lateStartDate') || '9999')
    )
  })
}

/**
 * Here `pageNum` is the first row, counted from 0, as in `page`. The total counts all that was
 * found.
 */
const listed = asksAs('userId', ['cid', 'pageNum', 'pageSize'], (query, member) =>
  page(found(query, member), query),
)
/** For an order that was booked without an application. */
const linkable = asksAs('userId', ['cid', 'pageNum', 'pageSize', 'orderId'], (query, member) => {
  const order = findVisibleOrder(member, query.orderId)
  // An order the member can't see leads to an empty page, not to a refusal.
  const rows = order ? found(query, member).filter((application) => canHold(application, order)) : []
  return page(rows, query)
})

const live: number[] = [inEffect, inReview]

/** Under review, a trip can be booked once the first approver has agreed, by travellers with enough credit. */
function bookable(platform: Platform, application: Application) {
  // Application and travellers are copied, so these additions never reach the stored records and
  // are worked out afresh for each answer.
  return {
    ...application,
    unFirstApproved: isUnread(platform, application),
    travelApplyUsers: application.travelApplyUsers.map((traveller) => ({
      ...traveller,
      creditFraction: creditOf(platform, String(traveller.userId)),
    })),
  }
}

/** For the home page all that still matters; for a booking on certain days, what it may be made against. */
const chosenFrom = asksAs('userId', ['cid'], (query, member) => {
  // Rejected applications still matter to their applicant on the home page, but nothing can be
  // booked on them; `selected` leaves them out.
  const states = query.model === 'selected' ? live : [...live, rejected]
  const types = (query.applyTypeList as unknown[]).map(Number)
  const traveller = String(query.travelerId ?? '')
  const from = String(query.startDate || '')
  // A start without an end means that single day: for 2024-05-10, a trip from 05-08 to 05-12 fits,
  // because it starts no later and ends no earlier. With neither date the range runs from "" to
  // "9999" and all trips fit.
  const to = String(query.endDate || from || '9999')
  // Filtering comes before cutting, so `pageSize` counts applications that fit, and credit is
  // looked up just for those that go out. A size that is missing or 0 sets no limit.
  return ownApplications(member)
    .filter(
      (application) =>
        states.includes(application.state) &&
        !application.isCanceledTrip &&
        types.includes(application.applyType) &&
        (!traveller || travelsOn(application, traveller)) &&
        application.startDate.slice(0, 10) <= to &&
        application.endDate.slice(0, 10) >= from,
    )
    .slice(0, Number(query.pageSize) || undefined)
    .map((application) => bookable(member.platform, application))
})

/** Platforms know the traveller by either name. */
const count = asks(
  ['userId', 'travelerId'],
  ({ travelerId }, member: Member) =>
    applicationsOf(member.platform).filter(
      (application) =>
        application.cid === member.company.cid &&
        live.includes(application.state) &&
        travelsOn(application, travelerId),
    ).length,
)

const one = asks(['id'], ({ id }, member: Member) => {
  // Goes by the rule of visibility, not by `ownApplications`. What isn't found is answered with an
  // empty record.
  const application = findVisibleApplication(member, id)
  return application ? withInquiry(member.platform, application) : {}
})

/** Without a kind of application, the types of all. */
const typesFor = ({ applyTypes }: Record<string, unknown>, { platform }: Member) =>
  travelTypesOf(platform).filter(
    (type) => !type.isStop && (applyTypes === undefined || type.applyTypes.includes(Number(applyTypes))),
  )

/** Travel applications: what they are made of, and their way from a draft into a list. Others approve them. */
export const applications: Area = {
  members: {
    '/travel/parameter/getTravelTypeByApply': asks(['cid', 'pageNum', 'pageSize'], (query, { platform }) => {
      // Asked for by id, a type is found even if it has been stopped, so that older records can
      // still name theirs. Without an id, `paramName` must be TRAVEL_TYPE and stopped types are
      // left out; any other name gives no rows.
      const rows = travelTypesOf(platform).filter(
        ({ id, applyTypes, isStop }) =>
          (query.id ? id === String(query.id) : query.paramName === 'TRAVEL_TYPE' && !isStop) &&
          // Orders ask for their type without a word about applications.
          (query.applyTypes === undefined || applyTypes.includes(Number(query.applyTypes))),
      )
      return envelope(page(rows, query))
    }),
    '/travel/parameter/getTravelTypeList': asks(['cid'], typesFor),
    '/travel/travelApply/getTravelTypeListSortByTravelExpenseCategory': asks(['cid'], (query, member) =>
      envelope(byCategory(typesFor(query, member))),
    ),
    '/travel/travelApply/getTravelReimburseTypeByFilter': asks(['cid'], (query, member) =>
      envelope(byMatter(typesFor(query, member))),
    ),
    '/travel/parameter/getCostCenterPage': asks(['cid', 'pageNum', 'pageSize'], (query, { company }) => {
      // Stopped cost centers aren't offered. The parent of each is the company itself, so `pid`
      // and `pname` are the same in all rows.
      const rows = company.costCenters
        .filter(({ name, isStopped }) => !isStopped && name.includes(String(query.name ?? '')))
        .map(({ id, name }) => ({ id, name, cid: company.cid, pid: company.cid, pname: company.cname }))
      return page(rows, query)
    }),

    '/travel/travelApply/judgeEvectionApply'(sent: Sent, { platform, company }) {
      shapes.checkRecord(sent)
      return { message: findClash(platform, company.cid, sent) }
    },
    '/travel/travelApply/submitTravelBill': submit,
    /** Those for cars have a path of their own. */
    '/travel/travelApply/submitBill'(sent: Sent, member) {
      // The shape for cars is checked in addition: `submit` then applies the general one and goes
      // the same way as for other trips.
      shapes.checkCarApplication(sent)
      return submit(sent, member)
    },
    '/travel/travelApply/deleteTravelApplyById': needs(
      shapes.deletion,
      asks(['id'], ({ id }, member: Member) => {
        const application = findOwnApplication(member, id)
        // Applications in review or in effect can't be deleted; they have to be rejected or
        // cancelled first. One that isn't the member's own gets the same message.
        if (!application || !isOpen(application)) return { message: '该申请单不可删除' }
        const all = applicationsOf(member.platform)
        all.splice(all.indexOf(application), 1)
        return {}
      }),
    ),

    '/travel/travelApply/getTravelApply': one,
    '/travel/travelApply/getTravelApplyById': one,
    '/travel/travelApply/getTravelApplyListWithParam': listed,
    '/travel/travelApply/getHistoryTravelApplyList': listed,
    '/travel/travelApply/getTravelApplyListByRelation': linkable,
    '/travel/travelApply/getTravelApplyListForHomePage': chosenFrom,
    '/travel/travelApply/getTravelApplyCount': count,
  },
}
