import { passes } from '@/components/form/checks'
import { saveAccount, type AccountKeys } from '@/components/login-form/remembered-account'
import { openUnit } from '@/components/login-form/units'
import { getLan } from '@/locales'
import { forgetHost, goIn } from '@/mixins/travelMixin'
import { withLoading } from '@/utils/ModalsManager'
import type { Identity } from './use-identity'

/** Who is logging in, as far as both forms know. */
export interface Entrant {
  identity: Identity
  userName: string
  isRememberAccount: boolean
}

/** The second step into the user centre: opens the chosen unit, once the first step has found out who the person is. */
export function enterUnit(
  isKnown: Promise<boolean>,
  { identity, userName, isRememberAccount }: Entrant,
  keys: AccountKeys,
): Promise<void> {
  return withLoading(async () => {
    // Whoever is not known has read why.
    if (!(await isKnown)) return
    saveAccount(keys, userName, isRememberAccount)
    const unit = identity.selected
    const advice = identity.state.problem || getLan('login.selectCompanyMsg')
    const isChosen = passes([[!unit?.compid || unit.compid === 'MA==', advice]])
    if (!isChosen) return
    if (!(await openUnit(unit!, userName))) return identity.check()
    forgetHost()
    await goIn()
  }, getLan('login.logining'))
}
