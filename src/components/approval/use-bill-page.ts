import { computed, reactive, ref, shallowRef } from 'vue'
import type { WaitingBill } from '@/api/records/approval'
import type { Id } from '@/api/records/common'
import { Missing } from '@/api/refusal'
import { useLoad } from '@/components/page/load-state/use-load'
import { autoLogin, checkAccessValid, getHome } from '@/mixins/travelMixin'
import { on, type EventName } from '@/platform/events'
import {
  onLoad,
  onPullDownRefresh,
  pageNav,
  setPageAddress,
  type Address,
  type Query,
} from '@/platform/navigation'
import { currentPage } from '@/platform/page-at-work'
import type { Route } from '@/platform/routes'
import { loginContext } from '@/session'
import { ask, type Asked } from '@/utils/asked'
import { urlReceiveParams, urlTranParams } from '@/utils/common'
import { isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import { flowHelper } from '@/utils/flow/flowHelper'
import type { Outcome } from '@/utils/flow/flow-bill'
import type { ApprovalAction, ApprovalLink, BillRecord } from '@/utils/flow/records'
import { refreshAfterDoubt } from '@/utils/sending-once'
import { failureText } from '@/utils/tell-failure'
import { readSteps } from './steps'
import { findWaiting, useApproval, type Verdict } from './use-approval'

/** What `useBillPage` gives, for the blocks that show it. */
export type BillPageOf<R extends BillRecord> = ReturnType<typeof useBillPage<R>>

interface BillPage<R> {
  /** The type of bill, where the address doesn't say. */
  type: string
  /** Tells that the bill has changed. */
  event?: EventName
  /** A traveller's page doesn't show what is decided: whoever comes here to approve is led to the page that does. */
  approverPage?: Route
  read(id: Id, link: ApprovalLink): Promise<R>
  /** What belongs to the record and comes later: it fills in. */
  more?(record: R): Partial<R>
  actionOf?(record: R): ApprovalAction
  /**
   * A bill may have changed since it was read, and its page can stand open for hours: asked before a decision is sent.
   * `given-up` where the page has told why, and closes.
   */
  findObjection?(record: R, verdict: Verdict, link: ApprovalLink): Promise<Outcome | undefined>
}

/** By a link from outside, people of several companies may look for it in the wrong one. */
function hintAtCompany(failure: unknown, { cid }: ApprovalLink): unknown {
  const isElsewhere = !isNullOrUndefined(cid) && !looseEqual(cid, loginContext().loginOrgId)
  return failure instanceof Missing && isElsewhere
    ? new Missing(`${failureText(failure)}，也可能属于您的其他单位`)
    : failure
}

/** The session lies in a cookie: in the address, only that there was a token tells a reload what to show. */
function hideToken(query: Query): void {
  const rest = new URLSearchParams({ ...query, kvx_token: '1' })
  setPageAddress(`/${currentPage()!.route}?${rest}` as Address)
}

/**
 * The page of one bill, for whoever made it and for whoever approves it: what its address names, the record, what was
 * decided so far, and the decision that waits for this very person.
 *
 *   const page = useBillPage({ type: billTypeTravel.hotel, event: 'refreshHotelDetails', read: readOrder })
 *   <LoadState :load="page.load"> … <LoadState :load="page.history"> … <ApprovalOpinion :approval="page.approval" />
 */
export function useBillPage<R extends BillRecord>({
  type,
  event,
  approverPage,
  read,
  more,
  actionOf,
  findObjection,
}: BillPage<R>) {
  /** The platform itself looks at the page, to take a picture of the bill. */
  const isSnapshot = ref(false)
  /** Views are drawn before the address has been read. */
  const link = shallowRef<ApprovalLink>({})
  let reading: Promise<R>
  const billTypeOf = () => String(link.value.aprvType ?? link.value.toPrivateBillType ?? type)

  const load = useLoad(async () => {
    reading = read(link.value.id!, link.value).catch((failure) =>
      Promise.reject(hintAtCompany(failure, link.value)),
    )
    void history.refresh()
    const [record] = await Promise.all([reading, isOn(link.value.aprv) && learnWhetherItWaits()])
    return { record, action: actionOf?.(record) }
  })
  const record = computed(() => load.data && { ...load.data.record, ...more?.(load.data.record) })

  /** What was decided so far stands at the end of the page: nobody waits for it to read the bill. */
  const history = useLoad(async () => {
    const id = link.value.id!
    const source = link.value.flowSource ?? (await flowHelper.getQArnInfo(id)).flowSource
    return readSteps({ id, type: billTypeOf(), source, record: reading })
  })

  /** Null where nothing waits. Whether the person may decide is known only when both the bill and this have been read. */
  const waiting = shallowRef<Asked<WaitingBill | null>>()
  const approval = useApproval(
    () => {
      const bill = waiting.value?.data
      if (!bill || !load.data) return undefined
      const { action } = load.data
      return { link: withFlow(link.value, bill), billType: billTypeOf(), record: record.value!, action }
    },
    load.refresh,
    async (verdict) => record.value && findObjection?.(record.value, verdict, link.value),
    () => {
      const asked = waiting.value
      return load.data && asked?.state === 'error' && asked.data === undefined ? asked.again : undefined
    },
  )

  /** The list knows the flow of the step, the address only what somebody has written there. */
  const withFlow = (given: ApprovalLink, { qarnTask }: WaitingBill): ApprovalLink => ({
    ...given,
    processInstId: qarnTask?.processInstId ?? given.processInstId,
  })

  /**
   * The bill can be read without it. Its buttons come with it if they can, and each decision asks again. Once a decision has been
   * sent, though, only this tells whether it counts.
   */
  async function learnWhetherItWaits(): Promise<void> {
    const isFirst = !waiting.value
    waiting.value ??= ask(async () => (await findWaiting(link.value)) ?? null)
    const asking = isFirst || waiting.value.again()
    await (load.state === 'done' ? asking : waiting.value.soon())
  }

  onLoad(async (query) => {
    isSnapshot.value = !!(query.kvx_token && query.orderId)
    if (isSnapshot.value) {
      hideToken(query)
      await autoLogin()
    }
    if (!checkAccessValid()) return undefined
    const given = urlReceiveParams<ApprovalLink>(query.transParams) ?? {}
    const id = isSnapshot.value ? query.orderId : (query.id ?? query.applyId)
    link.value = { ...given, id: given.id ?? id ?? pageNav.getParams<Id>('applyId') }
    if (!link.value.id) return getHome()
    if (approverPage && isOn(link.value.aprv))
      return pageNav.redirectTo({ url: `${approverPage}?transParams=${urlTranParams(link.value)}` })
    if (event) on(event, load.refresh)
    return load.start()
  })

  onPullDownRefresh(load.refresh)
  refreshAfterDoubt(load.refresh)

  return reactive({ record, history, approval, load, isSnapshot, link: () => link.value })
}
