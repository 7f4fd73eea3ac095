/*
 * Finds the people an employee may travel with and lets the employee keep records of outsiders.
 * Employees and outsiders share the platform's one list of people; `keptBy` holds the userId of
 * the employee who looks after an outsider. Adding and editing both pass through readOutsider and
 * then isTaken before the list is touched. What clients see of a person is built by userRecord for
 * the member's company.
 */
import { asks, asksAs, envelope, page, refused, type Area, type Member } from '../area.ts'
import { sm2Encrypt } from '../protocol/ciphers.ts'
import { findVisibleApplication } from '../rules/approval.ts'
import { isMobileNumber, isPaperNumber } from '../rules/personal-numbers.ts'
import { creditOf, dutiesOf } from '../state/duties.ts'
import { colleagues, findPerson, peopleOf, postIn, userRecord, type Person } from '../state/people.ts'
import { newId } from '../state/platform.ts'

/** The mark tells clients that SM2 cipher text follows. */
const secret = (text: string): string => text && `JT0004${sm2Encrypt(text)}`

/**
 * Listing and editing both go through this filter, so an employee reaches only the outsiders that
 * he or she keeps.
 */
const ownOutsiders = ({ platform, user }: Member): Person[] =>
  peopleOf(platform).filter(({ keptBy }) => keptBy === user.userId)

/** What an employee tells of an outsider, as the change of a person, or as what is wrong with it. */
function readOutsider(sent: Record<string, unknown>, { company }: Member): Partial<Person> | string {
  // Missing and null fields become '' and numbers become text, so the checks below deal with
  // trimmed strings only.
  const text = (name: string) => String(sent[name] ?? '').trim()
  const [costCenterId, rankId] = [text('costCenterId'), text('rankId')]
  if (!text('userCnName')) return '姓名不能为空'
  if (!isMobileNumber(text('mobilePhone'))) return '手机号码有误'
  if (!isPaperNumber(text('idNumber'))) return '身份证号码有误'
  // Checks stop at the first fault, and its message is the result. Callers therefore have to test
  // for a string before they use the content. A cost centre must belong to the company and still
  // be in use.
  if (!company.costCenters.some(({ id, isStopped }) => id === costCenterId && !isStopped))
    return '该费用归属部门不可用'
  if (!company.ranks.some(({ id }) => id === rankId)) return '职级有误'
  if (!['1', '2', '3'].includes(text('personType'))) return '人员类型有误'
  // Only '1' counts as yes: any other `sex` becomes 0, and a missing `enable` leaves the person
  // stopped. The empty compId means that an outsider belongs to no department.
  return {
    userCnName: text('userCnName'),
    mobilePhone: text('mobilePhone'),
    idNumber: text('idNumber'),
    sex: text('sex') === '1' ? 1 : 0,
    personType: Number(text('personType')),
    isStopped: text('enable') !== '1',
    posts: [{ cid: company.cid, compId: '', costCenterId, rankId }],
  }
}

/**
 * Looks through everybody on the platform, employees and other people's outsiders included.
 * `except` lets somebody who is being edited keep the same number.
 */
const isTaken = ({ platform }: Member, { idNumber }: Partial<Person>, except?: Person): boolean =>
  peopleOf(platform).some((person) => person !== except && person.idNumber === idNumber)

/** Whom an employee may choose to travel with, from the house and from outside. */
export const travellers: Area = {
  members: {
    /** Without a name or a rank, the people of one's own department. */
    '/travel/base/getEmployeeListByCondtion': asksAs(
      'userId',
      ['cid', 'pageNum', 'pageSize'],
      (query, member) => {
        const { platform, company, user } = member
        const [name, rank] = [String(query.userCnName ?? ''), String(query.rankId ?? '')]
        // Undefined lets both kinds through, '1' only outsiders, and any other value only
        // employees.
        const origin = query.personTypeCondition as string | undefined
        // Outsiders have an empty compId and would fail the comparison of departments, so `keptBy`
        // is tested first and makes them near.
        const isNear = (person: Person) =>
          !!person.keptBy || postIn(person, company.cid)!.compId === postIn(user, company.cid)!.compId
        // A name or a rank widens the search to the whole company, and if both are given both must
        // match. The `!` after postIn relies on colleagues returning only people with a post in
        // this company.
        const rows = colleagues(platform, company.cid, user.userId)
          .filter(
            (person) =>
              !person.isStopped &&
              person.userCnName.includes(name) &&
              (name || rank || isNear(person)) &&
              (!rank || postIn(person, company.cid)!.rankId === rank) &&
              (origin === undefined || (String(origin) === '1') === !!person.keptBy),
          )
          .map((person) => userRecord(platform, person, company.cid))
          .map((row) => ({ ...row, mobilePhone: secret(row.mobilePhone), idNumber: secret(row.idNumber) }))
        return page(rows, query)
      },
    ),
    '/travel/base/isCostCenterStop': asks(['cid', 'id'], ({ id }, { company }: Member) =>
      company.costCenters.some((center) => center.id === id && !!center.isStopped),
    ),
    /** Whoever has not reimbursed an earlier trip for long may not travel on the company's account. */
    '/travel/base/getUserForbiddenCondition': asksAs('userId', ['cid', 'dxid'], ({ dxid }, { platform }) =>
      dutiesOf(platform).tripsToReimburse.some(({ userId }) => `DX${userId}` === dxid),
    ),

    '/travel/parameter/getApplyUsersByRank': asks(['travelApplyId'], ({ travelApplyId }, member: Member) => {
      const { platform, company } = member
      // An application that can't be found gives no people, and travellers whom findPerson doesn't
      // know drop out through the empty array.
      const people = (findVisibleApplication(member, travelApplyId)?.travelApplyUsers ?? []).flatMap(
        ({ userId }) => findPerson(platform, String(userId)) ?? [],
      )
      // Ranks without travellers are left out, but `at` still counts them, so the numbers don't
      // shift. Of three ranks the first gets 3 and the last gets 1, whoever travels.
      return company.ranks.flatMap(({ id, name }, at) => {
        const ofRank = people.filter((person) => postIn(person, company.cid)?.rankId === id)
        const travelApplyUsers = ofRank.map((person) => ({
          ...userRecord(platform, person, company.cid),
          id: person.userId,
          creditFraction: creditOf(platform, person.userId),
        }))
        // The lowest rank has the highest number.
        return ofRank.length ? { id, name, serialNumber: company.ranks.length - at, travelApplyUsers } : []
      })
    }),

    '/travel/home/getEmployeeList': asks(
      ['cid', 'creatorId', 'pageNum', 'pageSize'],
      ({ userCnName = '', ...query }, member: Member) =>
        page(
          ownOutsiders(member)
            .filter((person) => person.userCnName.includes(String(userCnName)))
            .map((person) => userRecord(member.platform, person, member.company.cid)),
          query,
        ),
    ),
    '/travel/home/addOtherUser'(sent: Record<string, unknown>, member) {
      const content = readOutsider(sent, member)
      if (typeof content === 'string') return refused(content)
      if (isTaken(member, content)) return refused('该身份证号码已存在')
      // The id is drawn only after both checks, so a refused request takes none.
      const userId = newId(member.platform)
      // Supplies the fields that readOutsider doesn't set. `keptBy` ties the new person to the
      // employee, and without it ownOutsiders would never find the record again.
      const nobody = { userId, userName: '', password: '', email: '', keptBy: member.user.userId }
      peopleOf(member.platform).push({ ...nobody, ...content } as Person)
      return envelope({ userId })
    },
    /** Refuses by nothing but the reason. */
    '/travel/home/editOthersUser': asks(['userId'], (sent, member: Member) => {
      // The search covers only the member's own outsiders, so an employee or somebody else's
      // outsider is answered as not existing.
      const person = ownOutsiders(member).find(({ userId }) => userId === sent.userId)
      const content = readOutsider(sent, member)
      if (!person) return '该人员不存在'
      if (typeof content === 'string') return content
      if (isTaken(member, content, person)) return '该身份证号码已存在'
      // Changes the stored person in place, so userId and `keptBy` survive, while `posts` is
      // replaced as a whole.
      Object.assign(person, content)
      return envelope({ userId: person.userId })
    }),
  },
}
