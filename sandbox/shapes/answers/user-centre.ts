import { session } from './records/people.ts'
import { anything, envelope, fields, sometimes, type Answers } from './notation.ts'

/** The second way of logging in: accounts and units live outside the travel platform. */
export const userCentre: Answers = {
  '/travel/login/loginPassWordRtq': envelope(fields('newToken rET_MODIFYTOEKN')),
  '/member/nkvx/mapp/rtq/user/sendLoginSmsVerifiCode': envelope('value'),
  '/travel/iam/sendSMSCode': envelope('value'),
  '/member/nkvx/mapp/rtq/portalmdm/modifypswforsecurityByLocaleNew': envelope('value'),
  '/member/nkvx/mapp/rtq/api/user/v1/getPhoneValidateCode': envelope('value'),
  '/member/nkvx/mapp/rtq/api/user/v1/updatePwdByPhoneValidateCode': envelope('value'),
  '/nkvx/mapp/4a/api/login/v1/getContext': envelope(fields('loginOrgId')),
  '/member/nkvx/mapp/rtq/multiUnit/findUnitTree': envelope(
    fields('compid compname organflag permission orgtypecode'),
  ),
  '/member/nkvx/mapp/rtq/org/multiTrans': envelope(anything),
  // Only an empty record means a valid session: whatever else comes must not look like one.
  '/member/nkvx/mapp/rtq/nkvx/login/validsession': envelope(anything),
  '/member/nkvx/mapp/rtq/nkvx/login/reloginSessionForNew': envelope({
    newToken: 'value',
    LoginContext: { ...session, ...fields('loginOrgId'), ...sometimes('loginOrgName userDisplayName') },
  }),
  '/nkvx/mapp/4a/api/login/v1/logout': 'value',
}
