import type { ChangedItem, ChangeLogEntry } from '@/api/records/application'
import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { isEmpty } from '@/utils/commonUtil'

/** What was changed in an application after it had taken effect, the latest first. */

interface OfApplication {
  cid: Id
  applyId: Id
  archiveYear?: Id
}

export async function readChanges({ archiveYear, ...query }: OfApplication): Promise<ChangeLogEntry[]> {
  const data = await (archiveYear
    ? read.getArchiveChangeLogPage({ ...query, archiveYear })
    : read.getChangeLog(query))
  const changes = data?.result?.rows ?? []
  return changes.toSorted((one, other) => (other.changeDate ?? '').localeCompare(one.changeDate ?? ''))
}

const status = { waiting: 0, inEffect: 1, rejected: 2, withdrawn: 3 } as const

/** The reason of the change that holds, or waits. */
export const reasonOf = (changes: readonly ChangeLogEntry[]): string =>
  changes.find(({ changeStatus }) => codeIs(changeStatus, status.waiting, status.inEffect))
    ?.changeItemList?.[0]?.changeAfterVal ?? ''

/** Whether the latest change holds. */
export const isLatestInEffect = async (of: OfApplication): Promise<boolean> =>
  codeIs((await readChanges(of))[0]?.changeStatus, status.inEffect)

const badges: Record<number, string> = {
  [status.waiting]: 'badge-c2',
  [status.inEffect]: 'badge-c1',
  [status.rejected]: 'badge-c3',
  [status.withdrawn]: 'badge-c4',
}
export const badgeOf = ({ changeStatus }: ChangeLogEntry): string => badges[Number(changeStatus)] ?? ''

/** Shares of costs change with every traveller; they aren't told one by one. */
export const itemsOf = ({ changeItemList = [] }: ChangeLogEntry, isCostShare: boolean): ChangedItem[] =>
  changeItemList.filter(({ changeItemName }) => !isCostShare || changeItemName !== '费用归属部门')

export function textOf(item: ChangedItem): string {
  const { changeItemName = '', changeTypeId, changeTypeText, changeBeforeVal, changeAfterVal } = item
  if (!codeIs(changeTypeId, 0))
    return [changeTypeText, changeBeforeVal, '至', changeAfterVal].filter(Boolean).join(' ')
  const after = valueOf(changeItemName, changeAfterVal)
  // Where nothing stood before, nothing has turned into it.
  if (isEmpty(changeBeforeVal)) return after
  return [valueOf(changeItemName, changeBeforeVal), changeTypeText || '变更为', after]
    .filter(Boolean)
    .join(' ')
}

function valueOf(name: string, value?: string | null): string {
  if (name.includes('是否预订机票')) return codeIs(value, 1) ? '是' : '否'
  return name === '备注内容' ? `"${value ?? ''}"` : (value ?? '')
}
