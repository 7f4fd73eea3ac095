import { passes } from '@/components/login-form/checks'
import { openUnit } from '@/components/login-form/units'
import { getLan } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { store } from '@/store'
import { withLoading } from '@/utils/ModalsManager'
import type { Identity } from './use-identity'

/** The second step into the user centre: opens the chosen unit, once the first step has found out who the person is. */
export function enterUnit(
  isKnown: Promise<boolean>,
  { identity, userName }: { identity: Identity; userName: string },
): Promise<void> {
  return withLoading(async () => {
    // Whoever is not known has read why.
    if (!(await isKnown)) return
    const unit = identity.selected
    const isChosen = passes([[!unit?.compid || unit.compid === 'MA==', getLan('login.selectCompanyMsg')]])
    if (isChosen && (await openUnit(unit!, userName))) await pageNav.redirectTo({ url: store.homeRoutePath })
  }, getLan('login.logining'))
}
