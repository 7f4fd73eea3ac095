/*
 * Tells who works at a company and what its departments, ranks and cost centres are. Members look
 * up people through colleague, which knows only those with a post in the member's own company.
 * Visitors get the company's lists through openCompany, which checks their right to them before it
 * reads anything. A separate sandbox path changes the staff that the lookups then show.
 */
import { asks, File, page, refused, type Area, type Member, type Visit } from '../area.ts'
import { Refusal, status } from '../server/refusal.ts'
import { checkVisitor } from '../server/visit.ts'
import { findCompany, type Company } from '../state/companies.ts'
import { changeStaff, findPerson, postIn, userRecord, type StaffChange } from '../state/people.ts'
import { proofsOf } from '../state/proofs.ts'

/** Strangers look like nobody. */
const colleague = ({ platform, company }: Member, userId: string) => {
  // An unknown person and one without a post here both give undefined. A single lookup turns that
  // into an empty object, and the lookup by several ids leaves such a person out.
  const person = findPerson(platform, userId)
  return person && postIn(person, company.cid) ? userRecord(platform, person, company.cid) : undefined
}

/** Of people from outside only whoever has entered them knows anything. */
const recordOf = (member: Member, userId: string) =>
  findPerson(member.platform, userId)?.keptBy ? refused('用户不存在') : (colleague(member, userId) ?? {})

/**
 * One handler serves three paths, so they answer alike.
 */
const byUserId = asks(['userId'], ({ userId }, member: Member) => recordOf(member, userId))

/** Whoever registers as an employee chooses from the company's lists before having an account. */
function openCompany(visit: Visit, cid: string): Company {
  const { platform, browser } = visit
  // A browser that has proved to belong to this company's staff skips the visitor check. The
  // result of checkVisitor isn't used, so it can stop the request only by throwing.
  if (!proofsOf(platform, browser).employeeOf.includes(cid)) checkVisitor({ cid }, visit)
  const company = findCompany(platform, cid)
  if (!company) throw new Refusal(status.forbidden, `there is no company ${cid}`)
  return company
}

/** The company and who works there. */
export const people: Area = {
  members: {
    'GET /travel/base/getUser/{id}': (userId: string, member) => recordOf(member, userId),
    '/travel/base/getUserByIdUser': byUserId,
    '/travel/base/getInfoByUserIdAndCid': byUserId,
    '/travel/base/getUserOrganizationByUserId': byUserId,
    '/travel/base/getEmployeeListByIds': asks(['cid', 'userId'], ({ userId }, member) =>
      userId.split(',').flatMap((id) => colleague(member, id) ?? []),
    ),
    /** Asked with a rank's id, or without one for the user's own. */
    '/travel/base/getRankById'({ id }: { id?: string | number }, { user, company }) {
      // Ids may come as numbers, but ranks are compared as text: 3 becomes "3". The assertion
      // relies on a member having a post in the company of the session.
      const wanted = String(id ?? postIn(user, company.cid)!.rankId)
      return company.ranks.find((rank) => rank.id === wanted) ?? {}
    },
  },
  visitors: {
    '/travel/base/getOrganizationListPage': asks(['cid'], ({ cid, deptName }, visit: Visit) =>
      page(
        openCompany(visit, cid).departments.filter(({ compName }) =>
          compName.includes(String(deptName ?? '')),
        ),
      ),
    ),
    '/travel/base/getRankList': asks(['cid'], ({ cid }, visit: Visit) => openCompany(visit, cid).ranks),
    '/travel/company/getCostCenterTreeList': asks(['cid'], ({ cid }, visit: Visit) =>
      openCompany(visit, cid)
        .costCenters.filter((center) => !center.isStopped)
        .map(({ id, name }) => ({ id, name })),
    ),
  },
  everyone: {
    '/sandbox/staff'(text: string, { platform }) {
      const change = JSON.parse(text) as StaffChange
      // The change is applied before the person is looked up, so the answer shows the new state.
      changeStaff(platform, change)
      return new File('application/json', JSON.stringify(findPerson(platform, change.userId)))
    },
  },
}
