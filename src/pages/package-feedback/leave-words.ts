import { read, write } from '@/api/read'
import type { Page } from '@/api/records/common'
import type { LeaveWord } from '@/api/records/feedback'
import { Refused } from '@/api/refusal'
import { textsOf } from '@/locales'
import { loginContext } from '@/session'
import { modal, withLoading } from '@/utils/ModalsManager'
import { gone, sendOnce } from '@/utils/sending-once'
import { wholeList } from '@/utils/whole-list'

type Words = Page<LeaveWord> | null | undefined

/** Whoever has answered, people know the service by one name. */
const shown = (words: Words): Words =>
  words && {
    ...words,
    rows: (words.rows ?? []).map((word) =>
      word.fdUserName ? { ...word, fdUserName: textsOf('leaveWord')('kfName') } : word,
    ),
  }

/** For all that has come so far: not every platform gives the newest with the first part. */
export const newestFirst = (words: readonly LeaveWord[]): LeaveWord[] =>
  words.toSorted((a, b) => (b.startTime ?? '').localeCompare(a.startTime ?? ''))

/** What everybody can read. */
export const readPublicWords = async (pageNum: number, pageSize: number): Promise<Words> =>
  shown(await read.getLeaveWordAll({ cid: loginContext().loginOrgId, pageNum, pageSize, status: 1 }))

/** The person's own, also what is still under review or was turned down. */
export async function readOwnWords(pageNum: number, pageSize: number): Promise<Words> {
  const { loginOrgId: cid, userId } = loginContext()
  return shown(await read.getLeaveWordPerson({ cid, userId, pageNum, pageSize, status: -1 }))
}

export const readAllOwnWords = (): Promise<readonly LeaveWord[]> =>
  wholeList(({ page, size }) => readOwnWords(page, size))

/** Whether it is gone; the person is asked before, and told if it can't be done. */
export async function askToRemove({ id }: LeaveWord): Promise<boolean> {
  const text = textsOf('leaveWord')
  const { confirm } = await modal.showConfirm(text('tips'), text('tipContent'), {
    confirmText: text('okText'),
    cancelText: text('cancleText'),
  })
  if (!confirm) return false
  try {
    await withLoading(sendOnce(() => write.deleteLeaveWord({ messageId: id }), gone(id, readAllOwnWords)))
    return true
  } catch (failure) {
    if (!(failure instanceof Refused)) throw failure
    modal.showToast(text('delFailTip'))
    return false
  }
}
