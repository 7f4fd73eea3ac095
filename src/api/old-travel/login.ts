import { doPost, getTravelServiceUrl } from '@/request'
import { parsed, withoutBlanks } from '../answers'
import {
  answer,
  body,
  calls,
  either,
  eitherText,
  envelope,
  queryString,
  readOrTell,
  unencoded,
} from '../calls'
import { paths } from '@/request/paths'
import type { Id, Complaint } from '../records/common'
import type {
  CentreToken,
  CompanyChoice,
  HostSignature,
  InitialAccount,
  LoginAnswer,
  PasswordLogin,
  SessionContext,
  SmsAnswer,
} from '../records/login'
import type { RegistrationAnswer } from '../records/registration'
import { isOn, type ServiceResult } from '../result'
import { hasCode } from '../verdicts'

/** Login with a password or a code, the choice of a company, and the doors from host apps. */
export const loginService = {
  ...calls('/travel/login/', {
    loginPassWord: answer<PasswordLogin, LoginAnswer | null>(null, paths.login),
    isCanChangeCompany: answer<PasswordLogin, LoginAnswer | null>(null),
    loginPassWordRtq: envelope<unknown, CentreToken>(),
    loginVerification: answer<unknown, LoginAnswer | null>(null),
    loginByDoubleFactor: answer<PasswordLogin, LoginAnswer | null>(null),
    loginByOssaryToken: envelope<{ code: string }, string>(),
    moraHubSingLogin: answer<{ code: string }, ServiceResult | null>(null),
    getUserLoginKeyAndCid: answer<{ userName: string; cid: string }, InitialAccount | null>(null),
    getCompanyList: answer<{ userName: string }, CompanyChoice[] | Complaint>([]),
    getCompanyListByToken: envelope<{ authToken: string }, CompanyChoice[]>(),
    getUserNameByInegrateInfo: eitherText<{ thirdUserId: string }>(),
    wirteCookies: envelope(),
    bindUser: envelope<{ thirdUserId: string; mobilePhone: string }, boolean>({ gives: isOn }),
    checkIsBindSingleUser: envelope<{ userName: string }, boolean>({ gives: isOn }),
    getMoraHubOauthorAddress: eitherText<void>(),
    getOnlineOauthorAddress: eitherText<void>(),
    getCostCenter: answer<{ mobilePhone: string; cid: string }, { isVirtual?: Id }>({}),
    getServiceConfig: either({ path: paths.serviceConfig, method: 'GET' }),
    saveMobilePhone: body({}),

    checkVerIfCode: either<unknown, Id>(),
    sendValidateCode: answer<unknown, SmsAnswer>({}, { isDone: hasCode(1) }),
    getVerificationCode: envelope<string>({ sends: unencoded }),
    getRegisterSms: answer<unknown, RegistrationAnswer>({}),
    modifyUserPassword: either<unknown, { result?: string }>({ gives: resultIn }),

    downloadMoraHubFile: either<{ url: string; fileBelong: 'base64' }, { filePath?: string }>(),
    getSignature: either<string, HostSignature>({ sends: unencoded }),
  }),

  /** The session is known by its cookie, or by a token that another app handed over. */
  async getLoginContext(tokenHeader?: Record<string, string>): Promise<SessionContext | null> {
    const context = await doPost(paths.loginContext, '', tokenHeader)
    return readOrTell(paths.loginContext, () => parsed(withoutBlanks(context), null) as SessionContext | null)
  },

  /** Hands over the address of a picture with the code that belongs to this number. */
  builderverifcode(randomCode: string, show: (source: string) => void): void {
    show(`${getTravelServiceUrl()}/login/builderverifcode${queryString({ randomCode })}`)
  },
}

/** The platform's word to the person, which lies in a record or is all there is. */
function resultIn(said: { result?: string } | string | null) {
  return typeof said === 'string' ? { result: said } : said
}
