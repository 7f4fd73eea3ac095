import { read } from '@/api/read'
import type { UnsettledTrip } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { User } from '@/api/records/people'
import { codeIs } from '@/api/result'
import { format, getLan, textsOf, type KeyIn, type TextKey } from '@/locales'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import { readPerson } from '../person-record'
import { gate, refuse, type Objection } from './gate'

/** Whoever has left an earlier trip unfinished settles it before a new one begins. */

export interface Person {
  userId: Id
  userCnName?: string
  mobilePhone?: string
}

/** The platform sends null for an empty list. */
type People = Person[] | null | undefined

const isListed = (state: unknown): boolean => codeIs(state, 1, 2)

/** Tells the names of those people whose ids are listed. */
const naming = (text: TextKey, people: Person[], ids: Id[]): string =>
  format(getLan(text), [
    people
      .filter(({ userId }) => ids.some((id) => looseEqual(id, userId)))
      .map(({ userCnName }) => userCnName)
      .join('、'),
  ])

// ---- trips not yet reimbursed ----

/** With `isTextOnly` the reminder isn't shown but answered; it is empty when nothing is overdue. */
export function checkOverdueReimbursement(
  phones: string[],
  cid: Id,
  ownPhone: string | undefined,
  isTextOnly: true,
): Promise<string>
export function checkOverdueReimbursement(
  phones: string[],
  cid: Id,
  ownPhone?: string,
  isTextOnly?: false,
): Promise<boolean>
export async function checkOverdueReimbursement(
  phones: string[],
  cid: Id,
  ownPhone?: string,
  isTextOnly = false,
): Promise<boolean | string> {
  const text = phones.length > 0 ? await overdueText(phones, cid, ownPhone) : ''
  if (isTextOnly) return text
  return !text || refuse({ text, button: getLan('iKnow') })
}

async function overdueText(phones: string[], cid: Id, ownPhone?: string): Promise<string> {
  const data = await read.findAllByMobilePhones(phones)
  const overdue = (data ?? []).filter(({ state }) => isListed(state))
  const [first] = overdue
  if (!first) return ''
  const text = (name: KeyIn<'overdueReimbursementChecker'>, ...values: string[]) =>
    format(getLan(`overdueReimbursementChecker.${name}`), values)
  const isHere = (trip: UnsettledTrip) => looseEqual(trip.cid, cid)

  if (overdue.length === 1 && looseEqual(first.mobilePhone, ownPhone)) {
    return isHere(first)
      ? text('ownOverdueReimbursement')
      : text('ownOverdueReimbursementOther', first.company)
  }
  const names = overdue.map((trip) =>
    isHere(trip) ? trip.userCnName : text('personInCompany', trip.userCnName, trip.company),
  )
  return text('mutiOverdueReimbursement', names.join('、'))
}

/** A company may bar people who have left them so for long. Outsiders have no such record. */
export async function objectionToSuspended(
  people: readonly Pick<User, 'userId' | 'userCnName' | 'cid' | 'dxid' | 'personType'>[],
): Promise<string | undefined> {
  const { loginOrgId, userId } = loginContext()
  const areBarred = await Promise.all(
    people.map(async (one) => {
      // The finance system knows people by a number that applications leave out.
      const { cid, dxid } = one.dxid ? one : ((await readPerson(one)) ?? {})
      return !!cid && !!dxid && read.getUserForbiddenCondition({ cid: loginOrgId, userId, dxid })
    }),
  )
  const barred = people.find((_, at) => areBarred[at])
  const tip = textsOf('select_traveler.tipsMessage')
  return barred && tip('userForbiddenBefore') + barred.userCnName + tip('userForbiddenAfter')
}

// ---- orders whose confirmation is due ----

export const checkUserFinishApplyConfirm = gate(async (people: People, cid: Id, ownId: Id) => {
  if (!people?.length) return true
  const userId = people.map((person) => person.userId).join(',')
  const duties = await read.getOverTimeApplyByUserId({ userId, cid, searchType: 2 })
  // 1: the person confirms the orders; 2: whoever made the application does.
  const due = Object.entries(duties ?? {}).filter(([, duty]) => isListed(duty))
  const [first] = due
  if (!first) return true

  if (due.length === 1 && looseEqual(first[0], ownId) && codeIs(first[1], 1)) {
    return {
      title: getLan('order_confirm.orderConfrim'),
      text: getLan('order_confirm.orderConfrimTipOwn'),
      button: getLan('order_confirm.iknow'),
      remedy: {
        button: getLan('order_confirm.goConfirm'),
        url: '/src/pages/package-order-confirm/order-confirm-new/order-confirm-new',
      },
    }
  }
  const ids = due.map(([id]) => id)
  return {
    text: naming('order_confirm.orderConfrimTipOther', people, ids),
    button: getLan('order_confirm.iknow'),
  }
})

/** So much of what they have used is unconfirmed for too long. */
export async function countUnconfirmed({ userId, mobilePhone }: Omit<Person, 'userCnName'>): Promise<number> {
  const page = { pageNum: 1, pageSize: 10 }
  const query = { userId, cid: loginContext().loginOrgId, passengerMobile: mobilePhone, ...page }
  return Number((await read.getConfirmOrderByLimitDay(query))?.total) || 0
}

// ---- consumed orders not yet confirmed ----

/** `purpose` 0: a new application or booking; 1: pushing orders to reimbursement. */
export const checkConsumptionConfirm = gate(
  async (people: People, cid: Id, ownId: Id, purpose: 0 | 1 = 0) => {
    if (!people?.length) return true
    const userIdList = people.map(({ userId }) => userId)
    const data = await read.filterConsumeUnConfirmUser({
      userIdList,
      cid,
      paramType: purpose,
    })
    if (!data?.length) return true

    const isOwn = data.length === 1 && looseEqual(data[0], ownId)
    const text =
      `${isOwn ? 'own' : 'muti'}ConsumptionConfirmLimit${purpose === 1 ? 'Reimburse' : 'Use'}` as const
    return { text: naming(`consumptionConfirmChecker.${text}`, people, data), button: getLan('iKnow') }
  },
)

/** Both at once and without a word, for people on a form: one reason is enough. Some forms don't mind consumption. */
export async function findUnfinishedBusiness(
  people: People,
  cid: Id,
  ownId: Id,
  isConsumptionAsked = true,
): Promise<Objection | undefined> {
  const answers = await Promise.all([
    checkUserFinishApplyConfirm.rule(people, cid, ownId),
    isConsumptionAsked && checkConsumptionConfirm.rule(people, cid, ownId),
  ])
  return answers.find((answer) => typeof answer === 'object')
}

/** Both at once, for people who have just been chosen: they hear of everything that is open. */
export async function haveFinishedBusiness(people: Person[], cid: Id, ownId: Id): Promise<boolean> {
  const isApplyFinished = await checkUserFinishApplyConfirm(people, cid, ownId)
  const isConsumptionConfirmed = await checkConsumptionConfirm(people, cid, ownId)
  return isApplyFinished && isConsumptionConfirmed
}
