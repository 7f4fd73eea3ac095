import { reactive, shallowRef } from 'vue'
import { read } from '@/api/read'
import type { TravelApply, TravelApplyPageQuery } from '@/api/records/application'
import type { Id, Page } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { usePagedList, type Part } from '@/components/page/paged-list/use-paged-list'
import { loginContext } from '@/session'
import { ask, type Asked } from '@/utils/asked'
import { applyState } from '@/utils/common'
import { isEmpty, looseEqual } from '@/utils/commonUtil'
import { refreshAfterDoubt } from '@/utils/sending-once'
import { allKinds, readListSettings, type ListSettings } from './settings'

/** Which applications are wanted; what is empty or missing doesn't matter. */
export type Condition = Omit<TravelApplyPageQuery, 'cid' | 'userId' | 'pageNum' | 'pageSize'>

/** Rows of a list that holds one kind needn't say which. */
export const ofKind = <Rows extends Partial<Page<TravelApply>> | null>(applyType: Id, part: Rows): Rows =>
  part?.rows ? { ...part, rows: part.rows.map((row) => ({ applyType, ...row })) } : part

/**
 * The applications of whoever is logged in; those of past years lie in an archive, where a condition names the year. One
 * that names an order gives those to which it can be linked.
 */
export function useApplicationList(condition: () => Condition) {
  const settings = shallowRef<Asked<ListSettings>>()
  /** Those that this company has; all of them where it doesn't say so in time. */
  const kinds = shallowRef<number[]>()

  /** A draft is nobody else's business; what was travelled and confirmed takes no further orders. */
  const isShown = ({ state, userId, isConfirmed }: TravelApply): boolean =>
    (!codeIs(state, applyState.draft) || looseEqual(userId, loginContext().userId)) &&
    !(condition().orderId && codeIs(isConfirmed, 1))

  async function fetchPart({ offset, size }: Part) {
    const { loginOrgId: cid, userId } = loginContext()
    settings.value ??= ask(() => readListSettings(cid))
    const wanted = condition()
    const isOfAnyKind = wanted.applyType === undefined
    // Further parts go on with those of the first: a row would be missing otherwise, or stand there twice.
    if (isOfAnyKind && !(offset && kinds.value)) kinds.value = await findKinds(settings.value)
    const query = {
      cid,
      userId,
      pageNum: offset,
      pageSize: size,
      ...(isOfAnyKind && { applyTypeIn: kinds.value }),
      ...wanted,
    }
    if (wanted.orderId) return read.getTravelApplyListByRelation(query)
    const part = await (wanted.archiveYear
      ? read.getHistoryTravelApplyList(query)
      : read.getTravelApplyListWithParam(query))
    return isEmpty(wanted.applyType) ? part : ofKind(wanted.applyType!, part)
  }
  const list = usePagedList<TravelApply>(fetchPart, 10, isShown)
  refreshAfterDoubt(list.refresh)
  return reactive({ list, settings, kinds })
}

/** What is late counts from the next list on: rows, and filters above them, would go from under a finger. */
async function findKinds(settings: Asked<ListSettings>): Promise<number[]> {
  if (settings.state === 'error') void settings.again()
  return (await settings.inTime())?.kinds ?? allKinds
}
export type ApplicationList = ReturnType<typeof useApplicationList>
