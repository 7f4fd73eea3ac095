import { ref } from 'vue'
import { useSubmit } from '@/components/form/use-submit'
import { useUnsaved } from '@/components/form/use-unsaved'
import { getLan, textsOf } from '@/locales'
import { emit } from '@/platform/events'
import { pageNav, type Params, type Query } from '@/platform/navigation'
import { modal } from '@/utils/ModalsManager'
import { tellChanged } from './actions'
import { returnedTask, type ReturnedTask } from './withdraw'

/** How a page begins and ends on which an application is written or changed. */
export function useWriting({
  isChanged,
  keep,
}: {
  /** Whoever leaves now would lose something. */
  isChanged: () => boolean
  /** Saves a draft, and closes the page by itself. A change has none. */
  keep?: () => unknown
}) {
  const text = textsOf('travel_apply')
  const task = ref<ReturnedTask>()
  let isSearching = false
  let hasEnded = false

  /** Each of the page's works answers what has been done; then the page is over. */
  const { isBusy, submit: run } = useSubmit(async (work: () => Promise<string | undefined>) => {
    const done = await work()
    if (!done) return
    hasEnded = true
    modal.showToast(done)
    await goBack(1500)
    tellChanged({ isSearching })
    if (task.value) emit('aprveRefreshData')
  })

  async function asksToKeep(): Promise<boolean> {
    const { confirm, isDismissed } = await modal.showConfirm(getLan('tips'), text('tempSaveTips'), {
      cancelText: text('tempSaveCancelText'),
      confirmText: text('tempSaveConfirmText'),
    })
    if (confirm) void keep!()
    return !confirm && !isDismissed
  }
  const { leave, goBack } = useUnsaved(
    () => !hasEnded && isChanged(),
    () => isBusy.value && !hasEnded,
    keep && asksToKeep,
  )

  return {
    /** Names in the address outlive a reload; what comes along in memory spares a question. */
    open(query: Query): Params {
      const given = { ...query, ...pageNav.getParams() }
      isSearching = String(given.isSearchPage) === 'true'
      task.value = returnedTask(given)
      return given
    },
    task,
    isBusy,
    run,
    leave,
    goBack,
  }
}
