import { reactive, ref, shallowRef } from 'vue'
import type { Id } from '@/api/records/common'
import { useLoad } from '@/components/page/load-state/use-load'
import { autoLogin, checkAccessValid, getHome } from '@/mixins/travelMixin'
import { on, type EventName } from '@/platform/events'
import { onLoad, onPullDownRefresh, pageNav } from '@/platform/navigation'
import { urlReceiveParams } from '@/utils/common'
import { isOn } from '@/utils/commonUtil'
import { flowHelper } from '@/utils/flow/flowHelper'
import type { ApprovalAction, ApprovalLink, BillRecord } from '@/utils/flow/records'
import { readSteps, type StepGroup } from './steps'
import { isInToDoList, useApproval } from './use-approval'

/** What `useBillPage` gives, for the blocks that show it. */
export type BillPageOf<R extends BillRecord> = ReturnType<typeof useBillPage<R>>

interface BillPage<R> {
  /** The type of bill, where the address doesn't say. */
  type: string
  /** Tells that the bill has changed. */
  event?: EventName
  read(id: Id, link: ApprovalLink): Promise<R>
  actionOf?(record: R): ApprovalAction
}

/**
 * The page of one bill, for whoever made it and for whoever approves it: what its address names, the record, what was
 * decided so far, and the decision that waits for this very person.
 *
 *   const page = useBillPage({ type: billTypeTravel.hotel, event: 'refreshHotelDetails', read: readOrder })
 *   <LoadState :load="page.load"> … <ApprovalRecord :steps="page.steps" /> <ApprovalOpinion :approval="page.approval" />
 */
export function useBillPage<R extends BillRecord>({ type, event, read, actionOf }: BillPage<R>) {
  const record = shallowRef<R>()
  const steps = shallowRef<StepGroup[]>([])
  /** The platform itself looks at the page, to take a picture of the bill. */
  const isSnapshot = ref(false)
  let link: ApprovalLink = {}

  async function fetch(): Promise<void> {
    const id = link.id!
    const billType = String(link.aprvType ?? link.toPrivateBillType ?? type)
    const isApproving = isOn(link.aprv)
    const reading = read(id, link)
    const [found, isWaiting, groups] = await Promise.all([
      reading,
      isApproving && whetherItWaits(),
      readHistory(id, billType, reading),
    ])
    record.value = found
    steps.value = groups
    if (isApproving) await take({ link, billType, record: found, action: actionOf?.(found) }, isWaiting)
  }

  /** What was withdrawn can perhaps not even be read any more; its buttons go all the same. */
  async function whetherItWaits(): Promise<boolean> {
    const isWaiting = await isInToDoList(link)
    if (!isWaiting) approval.isMine = false
    return isWaiting
  }

  async function readHistory(id: Id, type: string, record: Promise<R>): Promise<StepGroup[]> {
    const source = link.flowSource ?? (await flowHelper.getQArnInfo(id)).flowSource
    return readSteps({ id, type, source, record })
  }

  /** What is shown stays until the new is there. */
  const refresh = () => fetch().catch(() => {})
  const { approval, take } = useApproval(refresh)
  const load = useLoad(fetch)

  onLoad(async (query) => {
    isSnapshot.value = !!(query.kvx_token && query.orderId)
    if (isSnapshot.value) await autoLogin()
    if (!checkAccessValid()) return undefined
    const given = urlReceiveParams<ApprovalLink>(query.transParams) ?? {}
    const id = isSnapshot.value ? query.orderId : (query.id ?? query.applyId)
    link = { ...given, id: given.id ?? id ?? pageNav.getParams<Id>('applyId') }
    if (!link.id) return getHome()
    if (event) on(event, refresh)
    return load.start()
  })

  onPullDownRefresh(refresh)

  return reactive({ record, steps, approval, load, refresh, isSnapshot, link: () => link })
}
