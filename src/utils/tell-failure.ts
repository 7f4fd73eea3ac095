import { Missing, Refused } from '@/api/refusal'
import { getLan } from '@/locales'
import { dialogState, isToastFresh } from '@/platform/dialogs'
import { TransportError } from '@/platform/transport-error'
import { isForbidden, isInElsewhere, isSessionOver } from '@/request/failures'
import { modal } from './ModalsManager'

/** What was sent may have arrived, and nobody can say: whoever sends it again may have it twice. */
export const unsure = Symbol('unsure')

/** A failed request ends with its answer, and with nothing when there was none. */
export function failureText(failure: unknown): string {
  if (failure instanceof Refused && failure.reason) return failure.reason
  if (failure instanceof Missing) return '没有查询到相关信息，可能已被删除或暂时无法查看'
  if (failure === unsure) return '没有收到处理结果，可能已经办理成功。请先查看办理情况，以免重复提交。'
  if (isSessionOver(failure)) return getLan('login.loginInfoInvalidMsg')
  if (isInElsewhere(failure)) return getLan('login.loginOtherClientMsg')
  if (isForbidden(failure)) return '没有权限进行此操作'
  return getLan(failure === undefined ? 'networkError.reqNoRes' : 'networkError.networkErrorMsg')
}

/**
 * Whether the platform may have done what it was asked: the answer is lost, or something on its way has failed. What
 * never left the phone ends with an error of our own.
 */
export function mayBeDone(reason: unknown): boolean {
  if (reason instanceof Error) return reason instanceof TransportError && reason.wasSent
  const status = Number((reason as { status?: number | string } | undefined)?.status ?? 0)
  // A word in its place tells that the time was up.
  return status < 400 || (status >= 500 && status < 600) || Number.isNaN(status)
}

/**
 * Requests that fail are told of only every other time, because single ones pass by themselves. Whoever has tapped a
 * button waits for a word each time.
 */
export function tellFailure(reason: unknown): void {
  if (reason === unsure) return void modal.showAlert(getLan('tips'), failureText(reason))
  // What shows already may tell of the lost line, but never why the platform has refused.
  const isExplained = reason instanceof Refused && !!reason.reason
  if (!isExplained && (isToastFresh() || dialogState.modals.length)) return
  modal.showToast(failureText(reason))
}

/**
 * What shows may have become old, and stays. Whoever has just read that something is done would take the reason for that
 * one's, and do it again.
 */
export function tellFailedRefresh(reason: unknown): void {
  if (!isToastFresh()) tellFailure(reason)
}

/** The reason for a refusal is a whole sentence, and stays until it has been read. */
export async function toldIfRefused<Done>(sending: Promise<Done>): Promise<Done | undefined> {
  try {
    return await sending
  } catch (failure) {
    if (!(failure instanceof Refused)) throw failure
    void modal.showAlert(getLan('tips'), failureText(failure))
    return undefined
  }
}
