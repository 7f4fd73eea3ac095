import httpService from '@/api'
import { isBusy, isOn } from '@/api/result'
import { globalData } from '@/global-data'
import { getLan } from '@/locales'
import { toastIfFree } from '@/platform/dialogs'
import { pageStack } from '@/platform/navigation'
import { addRequestHooks, type RequestOptions, type TransportError } from '@/platform/request'
import { readStorage, removeStorage, writeStorage } from '@/platform/storage'
import { reactions } from '@/request'
import { needsSession } from '@/request/lost-session'
import { getLoginContextSync } from '@/session'
import { asyncConfirm } from '@/utils/common'

/**
 * The user centre may end a session at any time, for example when the account logs in elsewhere. Now and then a
 * request therefore has the session checked.
 */
const CHECK_FLAG = 'isCheckSession'
const LONGEST_CHECK = 15_000
const VALID_FOR = 10_000

/** Watches every request from now on. */
export function requestInterceptor(): void {
  addRequestHooks({ before: checkNowAndThen, fail: tellOfLostNetwork })
}

function checkNowAndThen({ url }: RequestOptions): void {
  if (!needsSession(url)) return
  const token = getLoginContextSync()?.newToken
  if (token && !readStorage(CHECK_FLAG)) {
    writeStorage(CHECK_FLAG, true)
    void validSession(token)
  }
  setTimeout(() => removeStorage(CHECK_FLAG), LONGEST_CHECK)
}

function tellOfLostNetwork({ reason }: TransportError): void {
  if (reason !== 'aborted') toastIfFree({ title: getLan('networkError.reqNoRes') })
}

export async function validSession(token: string): Promise<void> {
  try {
    const answer = await httpService.validSession(token)
    const { data } = answer
    // A busy user centre says nothing about the session.
    if (isBusy(answer)) removeStorage(CHECK_FLAG)
    else if (JSON.stringify(data) === '{}') setTimeout(() => removeStorage(CHECK_FLAG), VALID_FOR)
    // Whoever logged in anew meanwhile has another token.
    else if (getLoginContextSync()?.newToken === token) await invalidSession()
  } catch {
    removeStorage(CHECK_FLAG)
  }
}

let isAsking = false

/** Only whoever came in by the user centre is asked: all others learn it by a status. */
export async function invalidSession(): Promise<void> {
  if (!getLoginContextSync()?.newToken || isAsking || pageStack().at(-1)?.route.includes('login')) return
  isAsking = true
  const answer = await asyncConfirm({
    tips: getLan('tips'),
    content: getLan('loginValid'),
    confirmText: getLan('yes'),
    cancelText: getLan('no'),
    showCancel: false,
  })
  isAsking = false
  if (answer === 'confirm') reactions.sessionEnded()
}

/** Asks whether the platform wants its requests signed. */
export async function setSecurity(): Promise<void> {
  const data = await httpService.getSecurity().then(
    (answer) => answer.data,
    () => console.log('no answer on the security of requests'),
  )
  const answer =
    data && globalData.rtqMicroName
      ? { _kvx_remote_security: data }
      : { _kvx_remote_security: false, _kvx_service_state: isOn(data) }
  Object.assign(globalData, answer)
}
