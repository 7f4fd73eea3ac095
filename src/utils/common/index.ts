import { getLan } from '@/locales'
import { getSystemInfo, setClipboard } from '@/platform/device'
import type { ModalOptions } from '@/platform/dialogs'
import { readStorage } from '@/platform/storage'
import { type DateLike, readDate } from '../date-format'
import { modal } from '../ModalsManager'

/** What pages of every area call. Each topic has its own module; what is too small for one stands below. */
export * from './codes'
export { initResourceApprovalTip, initResourceApprovalTipFlight, reviewTip } from './booking-result'
export { bMapTransQQMap, getDistance, qqMapTransBMap } from './coordinates'
export { defaultCalendar } from './default-calendar'
export { convertDurationToMinutes, isTimeInRange } from './durations'
export {
  checkInputIllegal,
  convertNullValuesToEmptyString,
  convertSpecialSymbol,
  htmlEncode,
  setKeywordHighlight,
} from './markup'
export {
  getCompleteUrl,
  isDetailPage,
  jgNavigate,
  openInnerPage,
  openOrderPage,
  openThreeApply,
  openThreeApplyH5,
} from './open-page'
export { debounce, forbidMultClick, throttle } from './pacing'
export { validatePassword } from './password-rule'
export { deleteJgAlias, setJgAlias } from './push-alias'
export {
  enumerateDates,
  formatRefundDate,
  getRefundDateCount,
  getRefundDateList,
  nightsBetween,
} from './refund-dates'
export { urlReceiveParams, urlSplicing, urlTranParams } from './route-params'
export { deepFreeze } from '@/locales/deep-freeze'
export { getEncodeMobile } from '../masks'
export { formatNumber, splitDecimal, splitDecimalWithoutPadding } from '../money'
export { verify } from '../regexEnum'

/** Asks, and answers which button was pressed. */
export async function asyncConfirm({
  tips,
  content,
  ...options
}: ModalOptions & { tips: string; content: string }): Promise<'confirm' | 'cancel'> {
  const { confirm } = await modal.showConfirm(tips, content, { confirmColor: '#227ad7', ...options })
  return confirm ? 'confirm' : 'cancel'
}

export async function copyToClipboard(text: string): Promise<void> {
  const isDone = await setClipboard(text)
  modal.showToast(getLan(isDone ? 'copySuccess' : 'copyFail'))
}

/** Whether the host firm's messenger opened the app. It left this mark in the address, which the start keeps. */
export const isMobileIM = (): boolean => readStorage('source') === 'pelxj'

export const getDeviceType = (): 'ios' | 'android' | 'other' => getSystemInfo().platform

/** A server's date text as a date; nothing without one. */
export function newDate(value: Date): Date
export function newDate(value: DateLike | null | undefined): Date | undefined
export function newDate(value: DateLike | null | undefined): Date | undefined {
  if (!value) return undefined
  return value instanceof Date ? value : readDate(value)
}

/** Below this credit score nobody may book. `passenger-credit` drops such passengers from a list. */
export const checkCredit = (score: number | string): boolean => Number(score) < 5
