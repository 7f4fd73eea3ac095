import { read } from '@/api/read'
import type { TravelApply, Traveller } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { User } from '@/api/records/people'
import { loginContext } from '@/session'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { askAbout, findOutsider } from '@/utils/person-record'
import { discreetly } from '@/utils/retry-once'

/** Another ticket takes the place of one that somebody has: what is looked for, and how it is known that it has arrived. */

interface BookedTicket {
  id: Id
  replaceUserId?: Id
  replaceRankId?: Id
  applyId?: Id
  changeOrderId?: Id
  refundOrderId?: Id
}

/** The ticket that is to be changed, who travels on it, and for which application. */
export interface TicketToChange<Order> {
  order: Order
  passenger: Traveller
  application?: TravelApply
}

/** `booked`: what the ticket says of its traveller. */
export async function readTravel<Order extends BookedTicket>(
  order: Order,
  booked: Partial<Traveller>,
): Promise<TicketToChange<Order>> {
  const { replaceUserId: userId, applyId } = order
  const record = read.getInfoByUserIdAndCid({ userId: userId!, cid: loginContext().loginOrgId })
  // What a refusal means, only the application tells: until then it is nobody's.
  record.catch(() => undefined)
  const application = isNullOrUndefined(applyId) ? null : await read.getTravelApplyById({ id: applyId! })
  const applied = application?.travelApplyUsers?.find((one) => looseEqual(one.userId, userId))
  const person = { ...applied, userId: userId! }
  const known =
    ((await askAbout(person, () => record)) as Traveller | null) ?? applied ?? (await findOutsider(person))
  const rankId = known?.rankId ?? applied?.rankId ?? order.replaceRankId
  // Tickets from elsewhere may leave out a number that the platform knows all the same.
  const said = Object.fromEntries(Object.entries(booked).filter(([, value]) => !isNullOrUndefined(value)))
  return {
    order,
    passenger: { ...known, rankId, userId: userId!, ...said },
    application: application ?? undefined,
  }
}

/** Who travels on a ticket. The platform may have no record of a guest from outside: then its application tells of him. */
export const readTraveller = (ticket: BookedTicket): Promise<User | Traveller | null> =>
  discreetly(() =>
    read
      .getInfoByUserIdAndCid({ userId: ticket.replaceUserId ?? '', cid: loginContext().loginOrgId })
      .catch(async () => (await readTravel(ticket, {})).passenger),
  )

/** The part of the search that all kinds have. */
export const searchForAnother = ({ passenger, application }: TicketToChange<unknown>, date: string) => ({
  date,
  passengers: [passenger],
  isBookOther: !looseEqual(passenger.userId, loginContext().userId),
  applyOrder: application,
})

/**
 * A ticket names the order that changes it or gives it back as soon as there is one: by it a lost answer is made up for.
 * `unnamed`: by what else that shows, for platforms that leave the name out; it is given the ticket as it is by now.
 */
export const successorOf = <Order extends BookedTicket>(
  ticket: Order,
  name: 'changeOrderId' | 'refundOrderId',
  find: (id: Id) => Promise<Order>,
  unnamed: (ticket: Order) => Order[] | Promise<Order[]> = () => [],
) => ({
  // One that has failed earlier leaves its number there.
  known: [ticket[name]],
  // The platform takes no second one, whoever sends it.
  maker: null,
  async among(): Promise<Order[]> {
    const now = await find(ticket.id)
    const id = now[name]
    return id ? [await find(id)] : unnamed(now)
  },
})
