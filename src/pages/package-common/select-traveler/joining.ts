/*
 * Decides whether a tapped person may join the choice, and whether the finished choice may go on.
 * mayJoin hands the candidate to a list of steps; a step returns something falsy to let the person
 * pass, an object with a text to have it told, or 'told' when it has shown its own message.
 * Several rules depend on the request: choices for one person, titled pages and new applications
 * are held to fewer or milder ones. mayGo is asked about the people as a whole, apart from those
 * steps.
 */
import { read } from '@/api/read'
import type { Traveller } from '@/api/records/application'
import type { User } from '@/api/records/people'
import { askForCostCenter } from '@/components/application/travellers'
import { passesSteps, type Step } from '@/components/form/checks'
import { getLan, textsOf } from '@/locales'
import { loginContext } from '@/session'
import { ask } from '@/utils/asked'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { haveFinishedBusiness, objectionToSuspended } from '@/utils/gates/unfinished-business'
import { modal } from '@/utils/ModalsManager'
import { isAgentRequest, isAskedAgain, isForOne, titleOf, type TravellerRequest } from './request'

/** Somebody who is to join those chosen already. */
interface Candidate {
  person: User
  chosen: readonly Traveller[]
  request: TravellerRequest
  /** The company bars people who have not settled their earlier trips. */
  isUserForbidden: boolean
}

const tip = textsOf('select_traveler.tipsMessage')
/**
 * Compared with those chosen before the candidate: with 9 a tenth still joins, with 10 the
 * eleventh is refused.
 */
const MOST = 10
const MOST_ON_SITE = 100

const lacksUserCode: Step<Candidate> = ({ person, request }) =>
  isAgentRequest(request) &&
  isNullOrUndefined(person.thirdUserId) && { text: '该员工用户代码尚未维护，无法选择' }

const isOneTooMany: Step<Candidate> = ({ chosen, request }) => {
  if (!isForOne(request) && !titleOf(request) && chosen.length >= MOST)
    return { text: `出行人超出${MOST}人限制` }
  return (
    request.fromPage === 'onsiteDispstch' &&
    chosen.length >= MOST_ON_SITE && { text: tip('onsiteDispatchLimitTraver') }
  )
}

const lacksCostCenter: Step<Candidate> = ({ person: { userCnName, costCenterId, costCenterName } }) => {
  // Both the id and the name are needed; an empty string counts as missing, too.
  if (!isNullOrUndefined(costCenterId) && !isNullOrUndefined(costCenterName)) return undefined
  return { text: askForCostCenter(userCnName, 'default') }
}

/**
 * The id is taken as given, which holds because lacksCostCenter stands earlier in the list.
 */
const isCostCenterClosed: Step<Candidate> = async ({ person, request }) => {
  const { userCnName, costCenterId: id, costCenterName: name } = person
  const question = () => read.isCostCenterStop({ cid: loginContext().loginOrgId, id: id!, name })
  // Each tap is settled once, and nobody waits longer than a second for what is asked again.
  const isClosed = await (isAskedAgain(request) ? ask(question).inTime() : question())
  // No answer in time counts as not closed. Where the question is put directly, a failure rejects
  // instead, and the person doesn't join.
  return !!isClosed && { text: askForCostCenter(userCnName, 'change') }
}

/**
 * One missing paper is enough. The text is put together around the name, so the two halves must
 * stay a pair.
 */
const lacksPapers: Step<Candidate> = ({ person: { userCnName, idNumber, mobilePhone } }) =>
  (isNullOrUndefined(idNumber) || isNullOrUndefined(mobilePhone)) && {
    text: tip('infoCompleteBefore') + userCnName + tip('infoCompleteAfter'),
  }

/** Whoever is no traveller is taken all the same. */
const hasOverdueTrips: Step<Candidate> = async ({ person, request, isUserForbidden }) => {
  // The server is asked only if the company bars such people at all.
  const text = isUserForbidden && (await objectionToSuspended([person]))
  if (!text) return undefined
  if (!titleOf(request)) return { text }
  // On a titled page the text is still shown, but the step then lets the person pass.
  await modal.showAlert(getLan('tips'), text)
  return undefined
}

const hasOtherCostCenter: Step<Candidate> = ({ person, chosen, request }) => {
  // For an empty choice every() is true, so the first person can't clash with anybody.
  const isShared = chosen.every(({ costCenterId }) => looseEqual(costCenterId, person.costCenterId))
  if (!request.budgetControl || isForOne(request) || isShared) return undefined
  modal.showToast(getLan('budget_control.sameCostCenter'))
  return 'told'
}

const isOfOtherDepartment: Step<Candidate> = async ({ person, chosen: [first], request }) => {
  // Only the first one chosen is compared, and an empty choice has nobody to compare with.
  if (request.fromPage !== 'onsiteDispstch' || !first) return undefined
  if (looseEqual(first.costCenterId, person.costCenterId)) return undefined
  const options = { confirmText: getLan('common.confirmBtn') }
  const { confirm } = await modal.showAlert(getLan('tips'), tip('pleaseSelectSameDepart'), options)
  // Here the person at the screen decides: confirming lets the other department in, anything else
  // ends it without a second message.
  return confirm ? undefined : 'told'
}

/**
 * The order matters. Checks that need no server come first, the cost centre must be known to exist
 * before it is asked about, and the question that can be confirmed away stands last.
 */
const steps = [
  lacksUserCode,
  isOneTooMany,
  lacksCostCenter,
  isCostCenterClosed,
  lacksPapers,
  hasOverdueTrips,
  hasOtherCostCenter,
  isOfOtherDepartment,
]

/** What stands against it has been told. */
export const mayJoin = (candidate: Candidate): Promise<boolean> => passesSteps(candidate, steps, () => {})

/** Orders to confirm hold back new trips, neither somebody's money nor his help with the expenses of others. */
export async function mayGo(people: Traveller[], request: TravellerRequest): Promise<boolean> {
  if (request.fromPage === 'subsidy' || isAgentRequest(request)) return true
  const { loginOrgId, userId } = loginContext()
  const haveFinished = haveFinishedBusiness(people, loginOrgId, userId)
  // Only a failed question is forgiven for a new application; an answer of false still holds the
  // choice back. Elsewhere the failure reaches the caller.
  return isAskedAgain(request) ? haveFinished.catch(() => true) : haveFinished
}
