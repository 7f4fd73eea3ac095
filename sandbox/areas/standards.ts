/*
 * Answers what each rank may book of hotels and trains, and describes travellers together with the
 * standard that applies to them. The tables depend on rank alone, or on rank and city, while the
 * traveller calls first turn user ids into records through recordsOf. Nothing is stored here.
 */
import { asks, envelope, type Area, type Member } from '../area.ts'
import { findVisibleApplication } from '../rules/approval.ts'
import { creditOf } from '../state/duties.ts'
import { findPerson, postIn, userRecord } from '../state/people.ts'
import { hotelStandards, hotelTerm, overStandardOf, trainStandards } from '../state/standards.ts'

/**
 * Ids may arrive as numbers or as text, so recordsOf turns each into a string before the lookup.
 */
type Ids = (string | number)[]

const recordsOf = ({ platform, company }: Member, ids: Ids) =>
  ids.flatMap((id) => {
    // Unknown people and those without a post in the member's company drop out silently, so the
    // result can be shorter than the list of ids.
    const person = findPerson(platform, String(id))
    return person && postIn(person, company.cid) ? userRecord(platform, person, company.cid) : []
  })

/** A table for each rank, the person's own first. */
const byRank = <Table>({ company }: Member, own: string, tableOf: (rankId: string) => Table) =>
  Object.fromEntries(
    company.ranks
      .toSorted((a, b) => Number(b.id === own) - Number(a.id === own))
      .map(({ id, name }) => [name, tableOf(id)]),
  )

/** What people may book of hotels and trains, and who can be booked for together. */
export const standards: Area = {
  members: {
    '/travel/hotel/getMyHotelTravelManagementList': asks(['cid', 'rankId'], (query, member: Member) => {
      // Without a city the answer has a table for every rank, keyed by rank name. For ranks A, B,
      // C and own rank B the order is B, A, C, since the sort only lifts the own rank. With a city
      // only the asked rank is answered, or an empty object if the company lacks it.
      if (!query.cityId) return byRank(member, query.rankId, hotelStandards)
      const rank = member.company.ranks.find(({ id }) => id === query.rankId)
      return rank ? { [rank.name]: hotelStandards(rank.id, String(query.cityId)) } : {}
    }),
    '/travel/train/getTrainTravelManagement': asks(['cid', 'rankId'], ({ rankId }, member: Member) =>
      byRank(member, rankId, trainStandards),
    ),
    /** The travellers of an application, or those who are named. */
    '/travel/base/getTravelApplyUserList': asks(['cid', 'cityId', 'month'], (query, member: Member) => {
      // An application that cannot be seen counts as none, so the call falls back to userIds, and
      // to nobody if those are missing too.
      const application = query.applyId ? findVisibleApplication(member, String(query.applyId)) : undefined
      const ids = application
        ? application.travelApplyUsers.map(({ userId }) => userId)
        : ((query.userIds as Ids | undefined) ?? [])
      return envelope(
        recordsOf(member, ids).map((person) => ({
          ...person,
          hotelsStandard: hotelTerm(person.rankId, {
            cityId: query.cityId,
            districtId: query.districtId,
            day: query.month,
            isHourRoom: false,
          }),
          creditFraction: creditOf(member.platform, person.userId),
          applyState: application ? String(application.state) : '',
        })),
      )
    }),
    /** A group for each way in which what is above the standard is treated. */
    '/travel/home/getRankOverStandardControl'({ userIds }: { userIds: Ids }, member) {
      const groups: Record<string, object[]> = {}
      for (const { userId, userCnName: userName, rankId } of recordsOf(member, userIds)) {
        const rankOverStandardControl = overStandardOf(rankId)
        ;(groups[rankOverStandardControl] ??= []).push({ userId, userName, rankOverStandardControl })
      }
      return envelope(groups)
    },
  },
}
