import { catchUp } from './later.ts'
import { memory, type Platform } from './platform.ts'

/** The kinds of order; the gaps are kinds that the platform no longer sells. */
export const orderKind = { flight: 0, hotel: 1, subsidy: 2, train: 6, car: 7, recuperation: 14 } as const
export type OrderKind = (typeof orderKind)[keyof typeof orderKind]

export const approvalStatus = { cancelled: 0, agreed: 1, waiting: 2, rejected: 3 } as const

/** Who bears what of an order: a cost centre for all travellers, or for those whom it names. */
export interface CostRow {
  costCenterId: string | number
  userId?: string | number
  percentage?: unknown
}

/** Bookings of all kinds, and subsidy records. Everything that shows orders reads them here. */
export interface Order extends Record<string, unknown> {
  id: string
  orderNum: string
  cid: string
  typeId: OrderKind
  /** O: the booking itself, G: its change, T: its refund. */
  orderType: 'O' | 'G' | 'T'
  /** Each kind has states of its own. */
  orderStatus: string
  aprvStatus: number
  /** Without them nobody can be asked to agree. */
  billCostCenters?: CostRow[]
  /** The first approvers, as whoever booked has chosen them; the workflow engine has names of its own. */
  auditUserList?: { costCenterId?: unknown; userId?: unknown }[]
  nextTaskAssignments?: { orgId?: unknown; participantId?: unknown }[]
  /** The workflow engine runs its approval. */
  processDefName?: string
  /** Who booked it, and who travels. */
  userId: string
  replaceUserId: string
  passengerName: string
  /** The application that it was booked against; empty when none was. */
  applyId: string
  travelTypeId: string
  travelType: string
  /** 0: the company pays. */
  corpPayType: 0 | 1
  /** 1: reimbursed. */
  reimburseStatus: 0 | 1
  startDate: string
  endDate: string
  totalAmount: number
}

const store = memory<Order[]>(() => [])

/** Newest first. */
export function ordersOf(platform: Platform): Order[] {
  catchUp(platform)
  return store(platform)
}

/** Nobody sees another company's. */
export const findOrder = (platform: Platform, cid: string, id: unknown): Order | undefined =>
  ordersOf(platform).find((order) => order.id === String(id) && order.cid === cid)

/** What was booked; nothing where the record is damaged. */
export function dataOf<Data extends object>({ orderData }: Order): Partial<Data> | undefined {
  try {
    return JSON.parse(String(orderData || '{}')) as Partial<Data>
  } catch {
    return undefined
  }
}

/** "yyyy-MM-dd HH:mm" of a flight or a train. */
export const arrivalOf = (order: Order): string =>
  `${order.endDate.slice(0, 10)} ${dataOf<{ landingTime: string }>(order)?.landingTime ?? ''}`

export const isTheirs = ({ userId, replaceUserId }: Order, asking: string): boolean =>
  [userId, replaceUserId].includes(asking)
