import httpService from '@/api'
import { read } from '@/api/read'
import type { Unit } from '@/api/records/login'
import { unlessBusy } from '@/api/refusal'
import { codeIs, isOn } from '@/api/result'
import { getLan } from '@/locales'
import { keepCentreToken } from '@/utils/login/centre-token'
import { builderRTQLoginContext } from '@/utils/login/login-context'
import { setLoginContext } from '@/mixins/travelMixin'
import { now } from '@/platform/clock'
import { modal } from '@/utils/ModalsManager'

/** Where accounts live in the user centre, a person works for a unit. */

/** `yhdm` names the person where the token does not. */
const question = (yhdm = '') => ({
  isstop: false,
  authority: '2',
  curtime: now().toISOString(),
  yhdm,
  rootcompid: '',
  isFilterOtherContextByRoot: false,
  orgsceneid: '',
  orgtypecode: '0',
  maxOrganflag: '1',
})
const toWorkFor = (units: Unit[] | null | undefined): Unit[] =>
  (units ?? []).filter(({ organflag, permission }) => codeIs(organflag, 1) && isOn(permission))

/** The units that the person may log into: none where the centre has forgotten who that is. */
export const findUnits = async (): Promise<Unit[]> =>
  toWorkFor(unlessBusy(await httpService.getUnitTree(question())).data)

/** Those of the person who is in. A refusal rejects, with its reason. */
export const readUnits = async (userId?: string): Promise<Unit[]> =>
  toWorkFor(await read.getUnitTree(question(userId)))

/** Opens a unit and stores the session. False when the centre refuses, which the person has then read. */
export async function openUnit(unit: Unit, loginKey: string): Promise<boolean> {
  const { code, data, message } = await httpService.reloginSessionForNew({
    compId: unit.compid,
    compName: unit.compname,
    orgType: unit.orgtypecode ?? '',
  })
  if (!codeIs(code, 200) || !data?.LoginContext?.userId) {
    void modal.showAlert(getLan('tips'), message || getLan('login.loginFailMsg'))
    return false
  }
  // The platform knows by it who asks.
  if (data.newToken) keepCentreToken(data.newToken)
  const context = await builderRTQLoginContext(data.LoginContext, data, unit.compid)
  if (!context) {
    void modal.showAlert(getLan('tips'), getLan('login.loginConextError'))
    return false
  }
  context.LoginContext.loginKey = loginKey
  await setLoginContext(context)
  return true
}
