import httpService from '@/api'
import type { CompanyChoice, Unit } from '@/api/records/login'
import { Refused, textOf } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { isEmail, isLoginMobile } from '@/components/form/checks'
import { readUnits } from '@/components/login-form/units'
import { getLan } from '@/locales'
import { encryptAccount } from '@/utils/login/credentials'
import { isRtqLogin } from '@/mixins/travelMixin'
import { loginContext } from '@/session'
import { isSameAccount } from '@/utils/phone-numbers'
import type { Choice } from '../choice-list.vue'
import type { UserRecord } from '../user-record'

/** Where this person may work: a company of the travel platform, or a unit of the user centre. */
export type Company = CompanyChoice & { unit?: Unit }

export const loadCompanies = (user: UserRecord): Promise<Company[]> =>
  isRtqLogin() ? getUnits() : initTravelCompanyList(user)

/**
 * The account as it was typed at the login; it opens the other companies too. A number or address that has been changed
 * elsewhere since opens nothing any more, or somebody else's; some companies' own accounts only look like one.
 */
export function accountOf({ mobilePhone = '', email, userName }: UserRecord): string {
  const typed = loginContext().loginKey?.trim() ?? ''
  if (isSameAccount(userName, typed)) return typed
  const present = isLoginMobile(typed) ? mobilePhone : isEmail(typed) ? email : typed
  return isSameAccount(present, typed) ? typed : mobilePhone || typed
}

async function initTravelCompanyList(user: UserRecord): Promise<Company[]> {
  const answer = await httpService.getCompanyList({ userName: await encryptAccount(accountOf(user)) })
  if (!Array.isArray(answer)) throw new Refused(textOf(answer))
  return answer
}

async function getUnits(): Promise<Company[]> {
  const units = await readUnits(loginContext().rtqUserId)
  return units.map((unit) => ({ cid: unit.compid, cname: unit.compname, unit }))
}

/** Companies of one name are told apart by their numbers. */
export function choicesOf(companies: readonly Company[], present: string): Choice<string>[] {
  const isTwin = (company: Company): boolean =>
    companies.some(({ cid, cname }) => cname === company.cname && cid !== company.cid)
  return companies.map((company) => {
    const cid = String(company.cid)
    const isDisabled = codeIs(company.isStoped, 1)
    return {
      key: cid,
      name: company.cname,
      detail: isTwin(company) ? `单位编号 ${cid}` : undefined,
      badge: isDisabled ? getLan('stoped') : cid === present ? '当前单位' : undefined,
      isDisabled,
    }
  })
}
