import * as dialogs from '@/platform/dialogs'
import type {
  ActionSheetOptions,
  LoadingOptions,
  ModalOptions,
  ModalResult,
  ToastOptions,
} from '@/platform/dialogs'

/** The one way to toasts, alerts, confirms and indicators: fixes the order of arguments and the defaults. */
export const modal = {
  showToast(title: string, icon: ToastOptions['icon'] = 'none', options: Partial<ToastOptions> = {}): void {
    dialogs.toast({ title, icon, ...options })
  },
  hideToast: dialogs.hideToast,

  showLoading(title = '', mask = false, options: LoadingOptions = {}): void {
    dialogs.showLoading({ title, mask, ...options })
  },
  hideLoading: dialogs.hideLoading,

  /** The answer also arrives in `options.success`. */
  showConfirm(title: string, content: string, options: ModalOptions = {}): Promise<ModalResult> {
    return dialogs.modal({ title, content, showCancel: true, ...options })
  },
  showAlert(title: string, content: string, options: ModalOptions = {}): Promise<ModalResult> {
    return dialogs.modal({ title, content, ...options, showCancel: false })
  },
  whenRead: dialogs.whenRead,
  showActionSheet(options: ActionSheetOptions): Promise<number> {
    return dialogs.actionSheet(options)
  },

  /** A browser draws no native views over a page. */
  showLoadingApp(title: string): void {
    console.log('showLoadingApp', title)
  },
  hideLoadingApp(): void {},
}

/**
 * Shows the indicator, which blocks taps, while the work runs, and hides it on every outcome. Prefer it to
 * `showLoading` and `hideLoading`.
 */
export function withLoading<T>(work: Promise<T> | (() => Promise<T>), title = '', mask = true): Promise<T> {
  return dialogs.loadingWhile({ title, mask }, work)
}
