import type { ChangedItem, ChangeLogEntry } from '@/api/records/application'
import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'

/** What was changed in an application after it had taken effect. */

interface OfApplication {
  cid: Id
  applyId: Id
  archiveYear?: Id
}

export async function readChanges({ archiveYear, ...query }: OfApplication): Promise<ChangeLogEntry[]> {
  const data = await (archiveYear
    ? read.getArchiveChangeLogPage({ ...query, archiveYear })
    : read.getChangeLog(query))
  return data?.result?.rows ?? []
}

const status = { waiting: 0, inEffect: 1, rejected: 2, withdrawn: 3 } as const

/** The reason of the change that holds, or waits. */
export const reasonOf = (changes: readonly ChangeLogEntry[]): string =>
  changes.findLast(({ changeStatus }) => codeIs(changeStatus, status.waiting, status.inEffect))
    ?.changeItemList?.[0]?.changeAfterVal ?? ''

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
  const words = codeIs(changeTypeId, 0)
    ? [
        valueOf(changeItemName, changeBeforeVal),
        changeTypeText || '变更为',
        valueOf(changeItemName, changeAfterVal),
      ]
    : [changeTypeText, changeBeforeVal, '至', changeAfterVal]
  return words.filter(Boolean).join(' ')
}

function valueOf(name: string, value = ''): string {
  if (name.includes('是否预订机票')) return codeIs(value, 1) ? '是' : '否'
  return name === '备注内容' ? `"${value}"` : value
}
