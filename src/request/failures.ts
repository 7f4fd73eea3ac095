import { sysConfigTravel } from '@env/index'
import { globalData } from '@/global-data'
import { getLan, type TextKey } from '@/locales'
import { timestamp } from '@/platform/clock'
import { hideLoading, modal, toastIfFree } from '@/platform/dialogs'
import { paths } from './paths'
import { type FailedRequest, reactions } from './reactions'
import { valueOf, withoutQuery } from './texts'

export interface FailedResponse {
  /** A word where the request ended without a number. */
  status: number | string
  data?: unknown
  /** Names in lower case. */
  headers?: Record<string, string>
}

/** Routing changes what stands in front of a path. */
const leadsTo = (url: string, path: string): boolean => url.includes(path.replace('/travel/', '/'))

export const isConfigRequest = (url = ''): boolean => leadsTo(url, paths.serviceConfig)

const say = (key: TextKey) => () => toastIfFree({ title: getLan(key) })

/** Requests often fail together; one alert tells of them all. */
const openAlerts = new Set<string>()
const alertUser = (key: TextKey) => async () => {
  if (openAlerts.has(key)) return
  openAlerts.add(key)
  await modal({ title: getLan('tips'), content: getLan(key), showCancel: false })
  openAlerts.delete(key)
}
const logInAgain = () => void reactions.sessionEnded()
const waitForService = () => void reactions.serviceDown()

const alertThatLoginEnded = alertUser('login.loginInfoInvalidMsg')
const answers: Record<string, () => unknown> = {
  0: say('networkError.networkErrorMsg'),
  401: () => {
    void alertThatLoginEnded()
    logInAgain()
  },
  404: waitForService,
  500: say('networkError.networkErrorMsg'),
  502: waitForService,
  503: waitForService,
  504: waitForService,
  601: logInAgain,
  602: alertUser('login.loginOtherClientMsg'),
  603: logInAgain,
  604: logInAgain,
  605: say('networkError.integrityDestroyedMsg'),
}

/** Nobody is logged in any more. The first such answer shows nothing, the next one leads to the login. */
export const isSessionOver = (failure: unknown): boolean =>
  ['401', '601', '603', '604'].includes(String((failure as FailedResponse | undefined)?.status))

const FEW_MINUTES = 3 * 60_000
/** Each request is signed with its time: from a phone whose clock is wrong none is taken. Every answer tells what time it is. */
const isClockWrong = ({ status, headers }: FailedResponse): boolean =>
  String(status) === '605' && Math.abs(Date.parse(headers?.date ?? '') - timestamp()) > FEW_MINUTES

const ABOUT_CLOCK = '手机时间不准确，无法连接服务。请在手机设置中打开“自动设置时间”后重试'
let clockMessage: 'open' | 'closed' | undefined
/** Nothing gets through, and much is asked: only once anybody has to close a message. */
async function tellOfClock(): Promise<void> {
  hideLoading()
  if (clockMessage === 'closed') return toastIfFree({ title: ABOUT_CLOCK })
  if (clockMessage === 'open') return
  clockMessage = 'open'
  await modal({ title: getLan('tips'), content: ABOUT_CLOCK, showCancel: false })
  clockMessage = 'closed'
}

/** The account is in use on another phone. */
export const isInElsewhere = (failure: unknown): boolean =>
  String((failure as FailedResponse | undefined)?.status) === '602'

/** Not what this person may do or see. It doesn't pass by itself, as a lost line does. */
export const isForbidden = (failure: unknown): boolean =>
  String((failure as FailedResponse | undefined)?.status) === '403'

/** The platform has no such call, and won't have it at the next try either. */
export const isUnknownPath = (failure: unknown): boolean =>
  String((failure as FailedResponse | undefined)?.status) === '501'

/**
 * The one place that answers failed requests. Only every second failure is told, because single ones pass by
 * themselves. `next` asks for a repetition.
 */
export function errorRes(response: FailedResponse | undefined, url = ''): { next: true } | undefined {
  // A report that fails would cause the next report.
  if (leadsTo(url, paths.errorReport)) return undefined
  // For whoever connects a platform: pages tell people only that something went wrong.
  console.warn('no answer:', withoutQuery(url), response?.status ?? 'lost')
  if (isForbidden(response)) void reactions.personDoubted()
  if (response && isClockWrong(response)) return void tellOfClock()
  globalData.reqExceptionCount += 1
  if (globalData.reqExceptionCount < sysConfigTravel.errorSevciceCount) {
    return isConfigRequest(url) ? { next: true } : undefined
  }
  globalData.reqExceptionCount = 0
  hideLoading()
  if (!response) {
    say('networkError.reqNoRes')()
    return undefined
  }
  reactions.reportFailure(describe(response, url))
  answers[response.status]?.()
  return undefined
}

function describe({ status, data }: FailedResponse, url: string): FailedRequest {
  const body = (typeof data === 'string' ? valueOf(data) : data) as Record<string, unknown> | null | undefined
  const words = body?.message ?? body?.msg ?? body?.error
  return {
    statusCode: status,
    errMsg: `request failed: ${withoutQuery(url)}`,
    data: typeof words === 'string' ? words : '',
  }
}
