import { reactive, watch } from 'vue'
import { currentPage } from './page-at-work'

/**
 * What the phone shows above every page: one toast, one loading indicator, one dialog at a time. This module holds
 * only their state; `dialog-host.vue` renders it. Pages use `@/utils/ModalsManager`.
 *
 * A question ends with the page that asked it, as cancelled, and so does the indicator of its work. Alerts stay until they
 * have been read, and so does what must be answered by a button.
 */
export interface ToastOptions {
  title: string
  icon?: 'none' | 'success' | 'error' | 'loading'
  duration?: number
  /** Left alone, a toast lies low, where it hides neither what is read nor what is tapped. */
  position?: 'center' | 'top' | 'bottom'
  mask?: boolean
  /** Nobody waits for this word: a page that says it already does without. */
  isAside?: boolean
  /** Runs once the toast is up. */
  success?: () => void
}

export interface ModalResult {
  confirm: boolean
  cancel: boolean
  /** Closed by the back button, without an answer. */
  isDismissed?: boolean
}

export interface ModalOptions {
  title?: string
  content?: string
  showCancel?: boolean
  confirmText?: string
  cancelText?: string
  confirmColor?: string
  cancelColor?: string
  /** Only its buttons close it, not the back button or Escape. */
  mustChoose?: boolean
  success?: (result: ModalResult) => void
}

export interface ActionSheetOptions {
  title?: string
  itemList: string[]
  success?: (result: { tapIndex: number }) => void
  fail?: () => void
}

export interface PreviewOptions {
  images: string[]
  /** The picture that shows first. */
  current?: number
  hasNumbers?: boolean
  /** Opens by a long press on the picture that is `index`-th. */
  menu?: { itemList: string[]; success: (choice: { tapIndex: number; index: number }) => void }
}

export interface LoadingOptions {
  title?: string
  mask?: boolean
}

interface Waiting<T> {
  id: number
  /** The page with which it ends. */
  owner: number | undefined
  options: T
  settle: (result: any) => void
}

export const dialogState = reactive({
  toast: undefined as ToastOptions | undefined,
  /** Somebody has tapped since it came up, and waits for another word by now. */
  isToastPast: false,
  loading: undefined as LoadingOptions | undefined,
  /** Dialogs wait for one another; the first is on the screen. */
  modals: [] as Waiting<ModalOptions>[],
  sheet: undefined as Waiting<ActionSheetOptions> | undefined,
  /** Pictures over the whole screen. */
  preview: undefined as PreviewOptions | undefined,
})

let lastId = 0
let toastTimer: ReturnType<typeof setTimeout> | undefined

/** A second to notice it, then as long as it takes to read. */
const readingTime = (text: string): number => 1000 + 150 * text.length

/** A toast takes the place of the loading indicator, as on a phone. */
export function toast(options: ToastOptions): void {
  clearTimeout(toastTimer)
  hideLoading()
  dialogState.toast = options
  dialogState.isToastPast = false
  toastTimer = setTimeout(hideToast, options.duration ?? readingTime(options.title))
  options.success?.()
}

/** Whether what shows may be about the latest tap: then a lost line needs no word of its own. */
export const isToastFresh = (): boolean => !!dialogState.toast && !dialogState.isToastPast

/** Requests of pages below fail, too: their word doesn't take the place of what somebody is reading. */
export function toastIfFree(options: ToastOptions): void {
  if (holders) held = options
  else if (!isToastFresh()) toast({ ...options, isAside: true })
}

let holders = 0
let held: ToastOptions | undefined

/**
 * For work that looks what became of a lost request: nobody reads meanwhile that the line is lost. What this gives ends it;
 * `isLost`: the word is true after all.
 */
export function holdAsides(): (isLost: boolean) => void {
  holders++
  return (isLost) => {
    const word = held
    if (--holders) return
    held = undefined
    if (isLost && word) toastIfFree(word)
  }
}

export function hideToast(): void {
  clearTimeout(toastTimer)
  dialogState.toast = undefined
}

let manualLoading: LoadingOptions | undefined
const works = new Map<number, { options: LoadingOptions; owner: number | undefined }>()

/** The newest indicator shows; it goes when nothing waits any more. */
function renderLoading(): void {
  dialogState.loading = [...works.values()].at(-1)?.options ?? manualLoading
}

export function showLoading(options: LoadingOptions): void {
  hideToast()
  manualLoading = options
  renderLoading()
}

export function hideLoading(): void {
  manualLoading = undefined
  renderLoading()
}

/** Shows the indicator while the work runs, and takes its own share of it away on every outcome. */
export async function loadingWhile<T>(
  options: LoadingOptions,
  work: Promise<T> | (() => Promise<T>),
): Promise<T> {
  const id = ++lastId
  const page = currentPage()
  // Whoever has left a page doesn't wait for what it still checks.
  if (!page?.isClosed && !page?.isWaiting) works.set(id, { options, owner: page?.id })
  renderLoading()
  try {
    return await (typeof work === 'function' ? work() : work)
  } finally {
    works.delete(id)
    renderLoading()
  }
}

/** What pages ask while they wait for their person: the next one is none of those whom it concerns. */
let later: Waiting<ModalOptions>[] = []

/** The person is back on these pages. */
export function askLater(pages: number[]): void {
  const isTheirs = ({ owner }: { owner: number | undefined }) => pages.includes(owner!)
  dialogState.modals.push(...later.filter(isTheirs))
  later = later.filter((question) => !isTheirs(question))
}

export function modal(options: ModalOptions): Promise<ModalResult> {
  const isQuestion = options.showCancel !== false && !options.mustChoose
  const page = isQuestion ? currentPage() : undefined
  const owner = page?.id
  if (!page?.isWaiting) hideToast()
  return new Promise((resolve) => {
    const id = ++lastId
    const settle = (result: ModalResult) => {
      dialogState.modals = dialogState.modals.filter((waiting) => waiting.id !== id)
      later = later.filter((waiting) => waiting.id !== id)
      options.success?.(result)
      resolve(result)
    }
    const questions = page?.isWaiting ? later : dialogState.modals
    questions.push({ id, owner, options, settle })
  })
}

/** Resolves as soon as no dialog is on the screen any more. */
export const whenRead = (): Promise<void> =>
  new Promise((resolve) => {
    const stop = watch(
      () => dialogState.modals.length,
      (open) => {
        if (open) return
        resolve()
        queueMicrotask(() => stop())
      },
      { immediate: true },
    )
  })

/** Resolves with the tapped row, or with -1 when the sheet was given up. */
export function actionSheet(options: ActionSheetOptions): Promise<number> {
  hideToast()
  dialogState.sheet?.settle(-1)
  const owner = currentPage()?.id
  return new Promise((resolve) => {
    const settle = (tapIndex: number) => {
      dialogState.sheet = undefined
      if (tapIndex < 0) options.fail?.()
      else options.success?.({ tapIndex })
      resolve(tapIndex)
    }
    dialogState.sheet = { id: ++lastId, owner, options, settle }
  })
}

export function previewImages(options: PreviewOptions): void {
  dialogState.preview = options
}

/** Called by the page stack when a page has gone: nobody answers its questions, or waits for its work, any more. */
export function endQuestionsOf(page: number): void {
  for (const [id, { owner }] of works) if (owner === page) works.delete(id)
  renderLoading()
  const { modals, sheet } = dialogState
  for (const { owner, settle } of [...modals, ...later]) {
    if (owner === page) settle({ confirm: false, cancel: true, isDismissed: true })
  }
  if (sheet?.owner === page) sheet.settle(-1)
}

/** What the back button and Escape do to whatever lies on top. False: nothing did. */
export function dismissDialog(): boolean {
  const { modals, sheet, preview } = dialogState
  const [top] = modals
  if (top) {
    const hasCancel = top.options.showCancel !== false
    if (!top.options.mustChoose) top.settle({ confirm: !hasCancel, cancel: hasCancel, isDismissed: true })
  } else if (sheet) {
    sheet.settle(-1)
  } else {
    dialogState.preview = undefined
  }
  return !!(top ?? sheet ?? preview)
}
