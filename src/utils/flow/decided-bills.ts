import { read } from '@/api/read'
import type { WaitingBill } from '@/api/records/approval'
import type { Id, Page } from '@/api/records/common'
import { loginContext } from '@/session'
import { billTypeTravel, flowSource } from '@/utils/common'
import { startsInEngine } from './starts-in-engine'

/** What the logged-in person has decided, in either flow. */

interface Part {
  offset: number
  page: number
  size: number
}
type Bills = Page<WaitingBill> | null

const approver = () => {
  const { userId: aprvUser, loginOrgId: cid } = loginContext()
  return { cid, aprvUser }
}

export async function readDecidedBills({ offset, page, size }: Part): Promise<Bills> {
  if (startsInEngine()) return tasksDone({ page, size })
  const question = { ...approver(), pageNum: offset, pageSize: size, type: '', state: '' }
  return read.getApproveredListComb(question)
}

/** The newest with this verdict, in the flow that a bill goes through; the engine's own page has all of them. */
export async function readNewestDecided(source: string | undefined, state: Id): Promise<WaitingBill[]> {
  const size = 20
  const bills =
    source === flowSource.qarn
      ? await tasksDone({ page: 1, size })
      : await read.getApproveredListComb({ ...approver(), pageNum: 0, pageSize: size, type: '', state })
  return bills?.rows ?? []
}

/** In the engine only: of one type of bill, or by the name of a traveller. The type wins. */
export function searchDecidedBills({ offset, size }: Part, type: string, traveller: string): Promise<Bills> {
  const condition = type
    ? { name: 'billTypeId', value: type, compareType: 0 }
    : { name: 'travelerNames', value: traveller, compareType: 5 }
  return tasksDone({
    pageNum: offset,
    pageSize: size,
    ...((type || traveller) && {
      variableQueryPayLoads: [{ type: 'string', ...condition, istTaskVar: true }],
    }),
  })
}

const tasksDone = (question: Record<string, unknown>): Promise<Bills> =>
  read.queryAllDoneTasks({ ...approver(), ...question })

const { apply, flight, train, hotel, car, account } = billTypeTravel

/** The kinds that have a list of their own. */
const logs = {
  [apply]: 'getApplyApprovalHistory',
  [flight]: 'getFlightApprovalHistory',
  [train]: 'getTrainApprovalHistory',
  [hotel]: 'getHotelApprovalHistory',
  [car]: 'getCarApprovalHistory',
  [account]: 'getFyApproverLogPage',
} as const
export type LoggedType = keyof typeof logs
export const loggedTypes = [apply, flight, train, hotel, car, account] as const

export async function readDecidedOfType(
  source: string,
  type: LoggedType,
  { offset, page, size }: Part,
): Promise<Bills> {
  if (source === flowSource.qarn) return tasksDone({ page, size, billTypeId: type })
  return read[logs[type]]({ ...approver(), pageNum: offset, pageSize: size })
}
