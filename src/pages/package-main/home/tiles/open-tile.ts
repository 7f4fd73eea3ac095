import { getLan } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { journeysAbroad } from '@/utils/company-settings/applications'
import { confirmationLock, orderConfirmation, overdueLock } from '@/utils/company-settings/who-may-book'
import { openExpenseSystem } from '@/utils/expense-system'
import { refuse, type Objection } from '@/utils/gates/gate'
import type { Tile } from '@/utils/login/kept-home'
import { startBooking } from '@/utils/start-booking'
import type { Home } from '../home'
import type { HomeInfo } from '../home-info'
import { isBooking, targetOf } from './tiles'

/** What a tap on a tile does. `isStillWanted` is asked when the platform has taken its time. */
export async function openTile(tile: Tile, home: Home, isStillWanted: () => boolean): Promise<void> {
  const target = targetOf(tile)
  if (!target) return
  if (target === 'expenseSystem') return openExpenseSystem()
  if (!isBooking(target)) return pageNav.navigateTo({ url: target })
  // The tap settles it without a long wait: whoever looks for something and orders it is asked all of this again. Whoever calls
  // a car isn’t.
  const info = target === 'useCar' ? await home.info.known() : (home.info.data ?? (await home.info.inTime()))
  if (!isStillWanted()) return
  const objection = info && objectionTo(info)
  if (objection) return void refuse(objection)
  await startBooking(target)
}

/** Whoever owes something for earlier trips settles that first, and nobody travels without papers. */
export function objectionTo(info: HomeInfo): Objection | undefined {
  const { overTimeOrderCount = 0, user } = info
  const understood = getLan('iKnow')
  if (info.setting(overdueLock) && overTimeOrderCount > 0)
    return { text: getLan('home.overTimeBaoxiaoTip'), button: understood }
  if (isLocked(info)) return { text: getLan('home.overTimeNoConfirmTip'), button: understood }
  if (user?.idNumber) return undefined
  const url = info.setting(journeysAbroad)
    ? '/src/pages/package-my/card-info/card-info'
    : '/src/pages/package-my/personal-info/personal-info'
  return { text: getLan('home.settingId'), remedy: { button: getLan('home.goSetting'), url } }
}

const isLocked = ({ setting, totalNoConfirm = 0 }: HomeInfo): boolean =>
  setting(orderConfirmation) && setting(confirmationLock) && totalNoConfirm > 0
