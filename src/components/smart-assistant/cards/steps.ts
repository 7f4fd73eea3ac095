import { read } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import type { ApplyOrder } from '@/api/records/order'
import { codeIs } from '@/api/result'
import { loginContext } from '@/session'
import type { ChatMessage } from '../chat/conversations'

/** The way to a subsidy: choose a trip, complete or confirm what is known of it, see what it brings. */

export const cardTypes = { apply: 1, travel: 2, result: 4 } as const

export interface Trip {
  startDate?: string
  endDate?: string
  dCityName?: string
  aCityName?: string
  travelerName?: string
}

export interface SubsidyLine {
  aCityName: string
  mealTotal: number | string
  urbanTransportTotal: number | string
}

/** What a card asks next, and the words that stand for it in the conversation. */
export interface Step {
  said: string
  content: unknown
}

/** These records stay on the phone and reach the chat server as plain text: nothing goes along that it can do without. */
const applicationFields = [
  'id',
  'travelApplyNum',
  'reason',
  'state',
  'changeReason',
  'startCity',
  'endCity',
  'startDate',
  'endDate',
  'totalDate',
  'travelType',
] as const satisfies (keyof TravelApply)[]
const orderFields = [
  'billId',
  'type',
  'typeId',
  'orderStatus',
  'startDate',
  'endDate',
  'startCity',
  'endCity',
  'userCnName',
  'flightNum',
  'costType',
  'orderTitle',
  'totalAmount',
] as const satisfies (keyof ApplyOrder)[]

const only = <Rec extends object, Name extends keyof Rec>(record: Rec, names: readonly Name[]) =>
  Object.fromEntries(names.map((name) => [name, record[name]])) as Pick<Rec, Name>

export type Application = ReturnType<typeof withoutSecrets>
const withoutSecrets = (application: TravelApply) => ({
  ...only(application, applicationFields),
  travelApplyUsers: application.travelApplyUsers?.map(({ userCnName }) => ({ userCnName })),
})

const MOST = 20
const IN_EFFECT = 1
const CLOSED = 4

/** Trips that can still bring a subsidy, the latest first. Costs are entered after a trip's end has been confirmed, too. */
export async function findApplications(): Promise<Application[]> {
  const { userId, loginOrgId: cid } = loginContext()
  const query = { cid, userId, pageNum: 0, pageSize: MOST, applyType: 0, model: 'TripConfirmList' } as const
  const pages = await Promise.all(
    ([0, 1] as const).map((isConfirmed) => read.getTravelApplyList({ ...query, isConfirmed })),
  )
  return pages
    .flatMap((page) => page?.rows ?? [])
    .filter(({ state }) => codeIs(state, IN_EFFECT) || codeIs(state, CLOSED))
    .toSorted((a, b) => (b.startDate ?? '').localeCompare(a.startDate ?? ''))
    .slice(0, MOST)
    .map(withoutSecrets)
}

export async function chooseApplication(application: Application): Promise<Step> {
  const orders = await read.getOrderListByApplyId({
    cid: loginContext().loginOrgId,
    applyId: application.id!,
  })
  return {
    said: '确认申请单',
    content: { travelApply: application, orders: (orders ?? []).map((order) => only(order, orderFields)) },
  }
}
export const completeTrips = (trips: Trip[]): Step => ({ said: '补充行程', content: trips })
export const confirmTrips = (): Step => ({ said: '确认行程', content: { confirm: 1 } })

/** Which card shows what the server has worked out. */
export function cardOf(data: Record<string, unknown>): Pick<ChatMessage, 'type' | 'json'> | undefined {
  if ('isLack' in data) {
    const trips = (Array.isArray(data.travelMap) ? data.travelMap : []) as Trip[]
    const travelerName = loginContext().userCnName
    return {
      type: cardTypes.travel,
      json: { isLack: data.isLack, data: trips.map((trip) => ({ travelerName, ...trip })) },
    }
  }
  return Array.isArray(data.subsidyList)
    ? { type: cardTypes.result, json: { data: data.subsidyList } }
    : undefined
}

/** Subsidies are paid in whole yuan. Undefined where one of them is no number. */
export function totalSubsidy(lines: SubsidyLine[]): number | undefined {
  const total = lines
    .flatMap(({ mealTotal, urbanTransportTotal }) => [mealTotal, urbanTransportTotal])
    .reduce<number>((sum, amount) => sum + Number.parseInt(String(amount), 10), 0)
  return Number.isNaN(total) ? undefined : total
}
