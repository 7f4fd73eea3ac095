import { sysConfigTravel } from '@env/index'
import httpService from '@/api'
import { now } from '@/platform/clock'
import { readStorage, writeStorage } from '@/platform/storage'
import type { FailedRequest } from '@/request'
import { formatDateByPattern } from '@/utils/date-format'
import { timestampSeconds } from '@/utils/DateUtil'
import { modal } from '@/utils/ModalsManager'

export interface ErrorEntry<Failure = string | FailedRequest> {
  dateTime: string
  timestampSeconds: number
  error: Failure
}

/** Each kind has its own list in storage, the oldest entry first. */
type Kind = 'jsError' | 'serviceError'

/** Keeps, sends or shows what went wrong in the app and in its requests, as the edition asks. */
export class ErrorManager {
  jsError(error: unknown): void {
    this.report('jsError', error ? textOf(error) : undefined)
  }

  serviceError(failure?: FailedRequest): void {
    this.report('serviceError', failure)
  }

  getJsError(): ErrorEntry<string>[] {
    this.clearOverTimeError('jsError')
    return read<string>('jsError')
  }

  getServiceError(): ErrorEntry<FailedRequest>[] {
    this.clearOverTimeError('serviceError')
    return read<FailedRequest>('serviceError')
  }

  clearOverTimeError(kind: Kind): void {
    const expiry = timestampSeconds() - sysConfigTravel.errorInfoCacheTime
    writeStorage(
      kind,
      read(kind).filter((entry) => entry.timestampSeconds > expiry),
    )
  }

  private report(kind: Kind, error: string | FailedRequest | undefined): void {
    this.clearOverTimeError(kind)
    if (!error) return
    const mode = sysConfigTravel.errorManageType
    if (mode === 1) writeStorage(kind, [...read(kind), entryOf(error)])
    if (mode === 2) httpService.sendError(entryOf(error)).catch(() => {})
    if (mode === 3) show(typeof error === 'string' ? error : error.errMsg)
  }
}

const read = <Failure = string | FailedRequest>(kind: Kind): ErrorEntry<Failure>[] =>
  readStorage<ErrorEntry<Failure>[]>(kind) ?? []

const entryOf = (error: string | FailedRequest): ErrorEntry => ({
  dateTime: formatDateByPattern(now(), 'yyyy-MM-dd hh:mm:ss'),
  timestampSeconds: timestampSeconds(),
  error,
})

const show = (text: string): void => modal.showToast(text, 'error', { duration: 5000, position: 'bottom' })

/** A text that can't be parsed is quoted in the error, and addresses carry tokens: neither may be kept. */
const textOf = (error: unknown): string =>
  error instanceof SyntaxError ? error.name : String(error).replace(/(\/[^\s?"']*)\?[^\s"']*/g, '$1')
