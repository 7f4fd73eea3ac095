import { getLan } from '@/locales'
import { onBackPress, onUnsaved } from '@/platform/navigation'
import { modal } from '@/utils/ModalsManager'
import { useLeaving } from './use-leaving'

const asksToDrop = async (): Promise<boolean> =>
  (await modal.showConfirm(getLan('personal_info.tips'), getLan('personal_info.notSaveTip'))).confirm

/**
 * Nobody loses what was typed by a tap on "back": the page asks first. While `isBusy` the phone's back button waits, as
 * whoever left before the answer would find the old values on the page below. A page that can keep what was typed asks a
 * question of its own.
 */
export function useUnsaved(isUnsaved: () => boolean, isBusy: () => boolean, mayGo = asksToDrop) {
  const goBack = useLeaving()
  async function leave(): Promise<void> {
    if (!isUnsaved() || (await mayGo())) await goBack()
  }
  onUnsaved(() => isBusy() || isUnsaved())
  onBackPress(() => {
    if (isBusy()) return true
    const isHeld = isUnsaved()
    if (isHeld) void leave()
    return isHeld
  })
  return { leave, goBack }
}
