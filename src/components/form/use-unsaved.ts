import { getLan } from '@/locales'
import { onBackPress } from '@/platform/navigation'
import { modal } from '@/utils/ModalsManager'
import { useLeaving } from './use-leaving'

/**
 * Nobody loses what was typed by a tap on "back": the page asks first. While `isBusy` the phone's back button waits, as
 * whoever left before the answer would find the old values on the page below.
 */
export function useUnsaved(isUnsaved: () => boolean, isBusy: () => boolean) {
  const goBack = useLeaving()
  async function leave(): Promise<void> {
    const isFree =
      !isUnsaved() ||
      (await modal.showConfirm(getLan('personal_info.tips'), getLan('personal_info.notSaveTip'))).confirm
    if (isFree) await goBack()
  }
  onBackPress(() => {
    if (isBusy()) return true
    const isHeld = isUnsaved()
    if (isHeld) void leave()
    return isHeld
  })
  return { leave, goBack }
}
