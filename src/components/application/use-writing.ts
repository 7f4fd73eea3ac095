import { ref } from 'vue'
import { useSubmit } from '@/components/form/use-submit'
import { useUnsaved } from '@/components/form/use-unsaved'
import { getLan, textsOf } from '@/locales'
import { emit } from '@/platform/events'
import { pageNav, type Params, type Query } from '@/platform/navigation'
import { isOn } from '@/utils/commonUtil'
import { modal } from '@/utils/ModalsManager'
import { tellChanged } from './actions'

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
  /** The workflow engine has sent it back. */
  const isReturned = ref(false)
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
    if (isReturned.value) emit('aprveRefreshData')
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
      isReturned.value = isOn(given.hasStartedFlow)
      return given
    },
    isReturned,
    isBusy,
    run,
    leave,
    goBack,
  }
}
