import { getLan } from '@/locales'
import { emit } from '@/platform/events'
import { pageNav, stack, topPage, type Page } from '@/platform/navigation'
import { currentPage, runAs } from '@/platform/page-at-work'
import type { LoginContext } from '@/session'
import { store } from '@/store'
import { isOn, looseEqual } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import type { ApprovalLink, ApprovalPayload, BillRecord, SubmitCheck, BillTraveller } from './records'

/** Tells the approver who will book flights without a further approval. False: better not. */
export type ConfirmFlights = (travellers: BillTraveller[]) => Promise<boolean>

/**
 * What became of a decision. `given-up`: the approver went back half-way, and nothing was sent. A complaint is why the
 * platform has refused it.
 */
export type Outcome = 'done' | 'given-up' | { complaint: string }

/** Where a decision is under way: however often a button is pressed, it is taken once. */
const busyPages = new Set<Page | undefined>()

/** What the bills of both approval flows share. */
export abstract class FlowBill {
  abstract readonly flowSource: string
  /** The page that works with the bill: leaving it ends every step that still waits. */
  readonly page = currentPage()

  constructor(readonly billType: string) {}

  /** Whether this person is the one whose decision the bill waits for. */
  abstract isApprover(link: ApprovalLink | undefined, context: LoginContext, bill: BillRecord): boolean

  /** Whether a rejection of this bill has a place for its reason. */
  takesReason(_bill: BillRecord): boolean {
    return true
  }

  /** Asked before a submission, which stops unless `isNext`. */
  async beforeSumit(_bill: BillRecord): Promise<SubmitCheck> {
    return { isNext: true, confirmStatus: '' }
  }

  /**
   * Sends the decision, once at a time, and leaves the page when it counts. A lost answer rejects: whether the decision
   * has arrived only the platform knows.
   */
  agree(
    payload: ApprovalPayload,
    opinion: string,
    confirmFlights: ConfirmFlights,
    /** Once all questions on the way have been answered: with what it ends unsent, if something speaks against it. */
    findObjection: () => Promise<Outcome | undefined> = async () => undefined,
  ): Promise<Outcome> {
    return this.decide(payload, async () => {
      const outcome = await this.sendAgreement(payload, opinion, confirmFlights, findObjection)
      if (outcome === 'done') this.afterAgreement(payload)
      return outcome
    })
  }
  reject(payload: ApprovalPayload, opinion: string): Promise<Outcome> {
    return this.decide(payload, () => this.sendRejection(payload, opinion))
  }

  /** What follows once an agreement counts, also where its answer was lost. */
  afterAgreement(_payload: ApprovalPayload): void {}

  protected abstract sendAgreement(
    payload: ApprovalPayload,
    opinion: string,
    confirmFlights: ConfirmFlights,
    findObjection: () => Promise<Outcome | undefined>,
  ): Promise<Outcome>
  protected abstract sendRejection(payload: ApprovalPayload, opinion: string): Promise<Outcome>

  private async decide({ transParams }: ApprovalPayload, send: () => Promise<Outcome>): Promise<Outcome> {
    if (this.isLeft() || busyPages.has(this.page)) return 'given-up'
    busyPages.add(this.page)
    try {
      const outcome = await send()
      if (outcome === 'done') leavePage(this.page, transParams)
      return outcome
    } finally {
      busyPages.delete(this.page)
    }
  }

  /** Whoever leaves the page half-way has not decided. */
  protected isLeft(): boolean {
    return !stack.includes(this.page!)
  }
}

/** Whether the page was opened for this very person to approve. */
export const isNamedApprover = (link: ApprovalLink | undefined, { userId }: LoginContext): boolean =>
  !!link?.uid && isOn(link.aprv) && looseEqual(link.uid, userId)

const PAGE_CHANGE = 100

/** Lists and counters of what waits read it anew. */
export function tellBillIsDone(): void {
  for (const event of [
    'aprveRefreshData',
    'refreshApplyOrderList',
    'refreshHomeTravelApprovalCount',
  ] as const)
    emit(event)
}

/** The decision counts: back to the list, which reads anew what waits. */
export function leavePage(page: Page | undefined, link: ApprovalLink | undefined): void {
  const isOpenedFromOutside = link?.from === 'thirdSystem' || stack.length === 1
  if (topPage() !== page) {
    // Whoever has moved on stays there; the bill closes when it would show again.
    tellBillIsDone()
    void runAs(page, pageNav.navigateBack)
  } else if (isOpenedFromOutside)
    void withLoading(pageNav.navigateTo({ url: store.homeRoutePath, success: tellBillIsDone }))
  else void withLoading(pageNav.navigateBack({ success: tellBillIsDone }))
  setTimeout(() => modal.showToast(getLan('services.operateSuccess')), PAGE_CHANGE)
}
