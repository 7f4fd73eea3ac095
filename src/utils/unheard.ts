import { getLan } from '@/locales'
import { timestamp } from '@/platform/clock'
import { pageNav, type Address } from '@/platform/navigation'
import { currentPage } from '@/platform/page-at-work'
import { readStorage, writeStorage } from '@/platform/storage'
import { ownerOfSession } from '@/session'
import { modal } from './ModalsManager'

/**
 * New records that were sent, and of which no answer has come. Phones close apps in the background, above all while somebody is
 * in the camera or a call: whoever opens this one again would send the same a second time. It is kept beyond the session, since
 * sessions end meanwhile, and says nothing of what was written.
 */
const KEY = 'sentUnheard'

/** What people call it, and where they find it. */
export interface NewRecord {
  name: string
  list: Address
}

interface Sent extends NewRecord {
  /** Who has sent it, for which company. */
  owner: string
  page: string
  at: number
  /** The person has read that it may be there. */
  isTold?: boolean
}

/** By then whoever has sent it knows. */
const PATIENCE = 24 * 60 * 60_000

const all = (): Sent[] =>
  (readStorage<Sent[]>(KEY) ?? []).filter(({ at }) => Math.abs(timestamp() - at) < PATIENCE)
const store = (sent: readonly Sent[]) => writeStorage(KEY, sent.length ? sent : undefined)

const isSame = (one: Sent, other: Sent): boolean =>
  one.at === other.at && one.page === other.page && one.owner === other.owner
const without = (sent: Sent | undefined): Sent[] => all().filter((one) => !sent || !isSame(one, sent))

const isOwn = ({ owner }: Sent): boolean => owner === ownerOfSession()
const pageAtWork = (): string => currentPage()?.route ?? ''

/** Half a record that the phone keeps. Whoever went on with it in another window, and is done there, has perhaps sent it. */
export interface KeptDraft {
  isDoneElsewhere: boolean
}

/** One form's sending. Another window, or an earlier opening of the page, has its own. */
export function unheardOf(record: NewRecord, draft?: KeptDraft) {
  let own: Sent | undefined
  const page = pageAtWork()
  const others = () => without(own).filter((sent) => sent.page === page && isOwn(sent))

  return {
    /** Just before it leaves. */
    remember(): void {
      const sent = { ...record, owner: ownerOfSession(), page, at: timestamp() }
      store([...without(own), sent])
      own = sent
    },
    /** `isHeard`: nothing that this form has sent is in doubt any more. Otherwise the person has just been told. */
    settle(isHeard: boolean): void {
      if (!own) return
      store(isHeard ? without(own) : [...without(own), { ...own, isTold: true }])
      if (isHeard) own = undefined
    },
    /** True when no other is in doubt, or the person would rather have two than none. */
    async mayFollow(): Promise<boolean> {
      const doubtful = others()
      if (!doubtful.length && !draft?.isDoneElsewhere) return true
      if (!(await risksAnother(record))) return false
      if (draft) draft.isDoneElsewhere = false
      store(all().filter((one) => !doubtful.some((other) => isSame(one, other))))
      return true
    },
  }
}

/** Whether this page has sent something after that time, of which no answer has come. */
export const isInDoubtSince = (at: number): boolean =>
  all().some((sent) => isOwn(sent) && sent.page === pageAtWork() && sent.at >= at)

/** Leads to where it would stand. Only the person can risk a second one, and says so by the other button. */
export async function risksAnother(
  { name, list }: NewRecord,
  otherwise = '仍要提交',
  why = `没有收到提交结果，${name}可能已经提交成功。请先查看${name}，以免重复提交。`,
): Promise<boolean> {
  const { confirm, isDismissed } = await modal.showConfirm(getLan('tips'), why, {
    confirmText: `查看${name}`,
    cancelText: otherwise,
  })
  if (confirm) await pageNav.navigateTo({ url: list })
  return !confirm && !isDismissed
}

const isUntold = (sent: Sent): boolean => !sent.isTold && isOwn(sent)

/** Whether somebody has yet to hear of something that he or she has sent. */
export const hasUntold = (): boolean => all().some(isUntold)

/** Tells it once, in whichever window. */
export async function tellUnheard(): Promise<void> {
  const sent = all().find(isUntold)
  if (!sent) return
  store([...without(sent), { ...sent, isTold: true }])
  const { name, list } = sent
  const text = `刚才提交的${name}尚未收到结果，可能已经成功。请先查看，以免重复提交。`
  const { confirm } = await modal.showConfirm(getLan('tips'), text, {
    confirmText: `查看${name}`,
    cancelText: getLan('iKnow'),
  })
  if (confirm) await pageNav.navigateTo({ url: list })
}
