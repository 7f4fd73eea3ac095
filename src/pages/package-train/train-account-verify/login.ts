import httpService from '@/api'
import { write } from '@/api/read'
import type { RailwayVerdict } from '@/api/records/train-booking'
import { codeIs } from '@/api/result'
import { getLan, textsOf } from '@/locales'
import { valueOf } from '@/request/texts'
import { loginContext } from '@/session'
import type { Check } from '@/components/form/checks'

/** What the railway wants to see of a person who books. It lives as long as its page. */
export interface RailwayLogin {
  account: string
  password: string
  /** The last four characters of the identity number. */
  idCard: string
  code: string
}

/** `code` and `face` are wanted in addition. */
export type Outcome = { is: 'in' | 'code' | 'face'; mobile?: string } | { is: 'refused'; reason: string }

export function checksOf({ account, password, idCard, code }: RailwayLogin, needsCode: boolean): Check[] {
  const text = textsOf('train_account_verify')
  return [
    [!account.trim(), text('trainuserInput'), 'account'],
    [!password, text('trainpasswordInput'), 'password'],
    [needsCode && !code.trim(), text('verificationCodeInput'), 'code'],
    [!idCard.trim(), text('verificationIdCardInput'), 'idCard'],
  ]
}

/** The platform logs in for the person, and tells in a text what the railway has said. */
export async function logIn({ account, password, idCard, code }: RailwayLogin): Promise<Outcome> {
  const { data } = await httpService.saveTrainAccount({
    userId: loginContext().userId,
    account: account.trim(),
    pwd: password,
    idCard: idCard.trim(),
    verificationCode: code.trim(),
  })
  const { stauts, mobileNo } = (valueOf(data?.data ?? '') as RailwayVerdict | undefined) ?? {}
  if (codeIs(stauts, 0)) return { is: 'in' }
  if (codeIs(stauts, -1)) return { is: 'code', mobile: mobileNo }
  if (codeIs(stauts, -2)) return { is: 'face' }
  return { is: 'refused', reason: data?.message || getLan('train_account_verify.loginFail') }
}

export const showFace = async ({ account, password }: RailwayLogin, photo: string): Promise<void> =>
  void (await write.faceCheck({
    userName: account.trim(),
    password,
    cid: loginContext().loginOrgId,
    faceImg: photo.replace(/^data:[^,]*;base64,/, '').trim(),
  }))
