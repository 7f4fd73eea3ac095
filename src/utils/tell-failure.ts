import { getLan } from '@/locales'
import { dialogState } from '@/platform/dialogs'
import { modal } from './ModalsManager'

/** A failed request ends with its answer, and with nothing when there was none. */
export const failureText = (reason: unknown): string =>
  getLan(reason === undefined ? 'networkError.reqNoRes' : 'networkError.networkErrorMsg')

/**
 * Requests that fail are told of only every other time, because single ones pass by themselves. Whoever has tapped a
 * button waits for a word each time.
 */
export function tellFailure(reason: unknown): void {
  if (!dialogState.toast && !dialogState.modals.length) modal.showToast(failureText(reason))
}
