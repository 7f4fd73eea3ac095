import { read } from '@/api/read'
import type { Step } from '@/components/form/checks'
import { format, getLan, textsOf } from '@/locales'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import { modal } from '@/utils/ModalsManager'
import type { SeatForm } from './seat'

const tip = textsOf('flight_order.tipsMessage')

const PASSPORT = 3

/** Who flies abroad does so by passport, under the name that stands there. */
export async function readPassports(form: SeatForm): Promise<void> {
  const cid = loginContext().loginOrgId
  const papers = await Promise.all(
    form.travelApplyUsers.map(async ({ userId }) => {
      const data = await read.getIdentificationByUserId({ userId, cid })
      const passport = data?.identificationInfo?.find(({ idType }) => looseEqual(idType, PASSPORT))
      return { ...data?.userInfo, ...passport, userId }
    }),
  )
  // What else is known of them may have come meanwhile.
  form.travelApplyUsers = form.travelApplyUsers.map((traveller, at) => ({ ...traveller, ...papers[at] }))
}

export const lackPassportData: Step<SeatForm> = async ({ isInter, travelApplyUsers }) => {
  if (!isInter) return undefined
  const name = textsOf('flight_order.passenger')
  const lines = travelApplyUsers.flatMap((traveller) => {
    const { userCnName = '', cardEnglishName = '', birthday, ...holder } = traveller as PassportHolder
    const [surname, givenName] = cardEnglishName.split('/')
    const missing = [
      !userCnName && name('cnName'),
      !surname && name('enSurname'),
      !givenName && name('enName'),
      !(holder.nationality || holder.nationalityName) && name('nation'),
      !birthday && name('birth'),
    ].filter(Boolean)
    return missing.length ? format(tip('checkPassengerInfo'), [userCnName, missing.join('、')]) : []
  })
  if (!lines.length) return undefined
  const text = lines.join('；') + tip('maintainPassengerInfo')
  await modal.showAlert(getLan('tips'), text, { confirmText: getLan('iKnow') })
  return 'told'
}
interface PassportHolder {
  userCnName?: string
  /** Surname and given name, with a stroke between. */
  cardEnglishName?: string
  /** Papers bring the name. */
  nationality?: string
  nationalityName?: string
  birthday?: string
}
