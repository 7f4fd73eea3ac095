import { getLan } from '@/locales'
import { onBackPress } from '@/platform/navigation'
import { modal } from '@/utils/ModalsManager'

/** The root of the app is not left by accident: only a second press quits. */
export function quitAtSecondPress(): void {
  let presses = 0
  onBackPress(() => {
    presses = (presses + 1) % 2
    if (presses) modal.showToast(getLan('oneMorePressQuit'))
    return presses === 1
  })
}
