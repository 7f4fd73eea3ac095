import { read, write } from '@/api/read'
import type { Id, Page } from '@/api/records/common'
import type { TeamBuilding } from '@/api/records/team-building'
import { codeIs } from '@/api/result'
import { isEmpty } from '@/utils/commonUtil'
import { gone, reached, sendOnce } from '@/utils/sending-once'
import { wholeList } from '@/utils/whole-list'
import { self } from './self'

export type Listed = TeamBuilding & { id: Id }

const readPart = (pageNum: number, pageSize: number): Promise<Page<Listed> | null | undefined> =>
  read.getTeamBuildingApplyList({ ...self(), pageNum, pageSize })

/** A platform's list may say little more than how each application stands; the rest is in the record itself. */
async function completed(row: Listed): Promise<Listed> {
  if (!isEmpty(row.reason)) return row
  return { ...(await read.getTeamBuildingDetail({ id: row.id }).catch(() => undefined)), ...row }
}

/** What this person has applied for. */
export async function readApplications(offset: number, size: number): Promise<Page<Listed>> {
  const { rows = [], total = 0 } = (await readPart(offset, size)) ?? {}
  return { rows: await Promise.all(rows.map(completed)), total }
}

/** All of them, as the list tells them. */
export const readAllApplications = (): Promise<readonly Listed[]> =>
  wholeList(({ offset, size }) => readPart(offset, size))

/** Closes the sign-up (4), confirms the trip (5) or calls it off (6). */
export const moveTo = (id: Id, state: 4 | 5 | 6): Promise<unknown> =>
  sendOnce(
    () => write.changeTeamBuildingState({ id, state }),
    reached(async () => codeIs((await read.getTeamBuildingDetail({ id }))?.state, state)),
  )

export const remove = (id: Id): Promise<unknown> =>
  sendOnce(() => write.removeTeamBuilding({ id }), gone(id, readAllApplications))
