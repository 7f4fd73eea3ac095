import type { Member } from '../area.ts'
import { settings } from '../settings.ts'
import { findCompany } from '../state/companies.ts'
import { peopleOf } from '../state/people.ts'
import { newId } from '../state/platform.ts'
import { registrationsOf, type Registration } from '../state/registrations.ts'

/** Who asks for an account is judged by the head of the department that he or she names. */
const waitingFor = ({ platform, company, user }: Member): Registration[] =>
  registrationsOf(platform).filter(
    ({ state, cid, costCenterId }) =>
      state === 0 &&
      cid === company.cid &&
      findCompany(platform, cid)?.costCenters.find(({ id }) => id === costCenterId)?.approvers[0] ===
        user.userId,
  )

export const registrationRows = (member: Member) =>
  waitingFor(member).map((entry) => ({
    type: '10018',
    dataType: 0,
    // The row itself has no id: the record does.
    comId: entry.cid,
    costCenterId: entry.costCenterId,
    userRegisters: entry,
    postDatetime: entry.date,
  }))

/** Whoever is accepted can log in with the password that the company gives out. False: it isn't theirs to judge. */
export function judge(member: Member, id: string, isAccepted: boolean, userCode: unknown): boolean {
  const entry = waitingFor(member).find((one) => one.id === id)
  if (!entry) return false
  entry.state = isAccepted ? 1 : 2
  if (!isAccepted) return true
  const { cid, userName, mobile, email, sex, idNumber = '', compId = '', rankId = '' } = entry
  entry.userCode = String(userCode || entry.userCode)
  peopleOf(member.platform).push({
    userId: newId(member.platform),
    userName: email,
    password: settings.initialPassword,
    userCnName: userName,
    sex: Number(sex) === 0 ? 0 : 1,
    mobilePhone: mobile,
    email,
    idNumber,
    posts: [{ cid, compId, rankId, costCenterId: entry.costCenterId! }],
    hasInitialPassword: true,
  })
  return true
}
