import { envelope, fields, inOrder, perhapsEnvelope, perhapsText, type Answers } from './notation.ts'
import { session } from './records/people.ts'

// The name and the password come back as they were sent: so the app notices that somebody has changed them on the way.
const loggedIn = perhapsText(fields('stauts message userName passWord'))

/** Passwords and codes, companies to choose from, host apps, and the session itself. */
export const login: Answers = {
  // The first one is chosen until somebody chooses another.
  '/travel/login/getCompanyList': perhapsText(inOrder(fields('cid cname isStoped userAuthWay'))),
  '/travel/login/getCostCenter': perhapsText(fields('isVirtual')),
  '/travel/login': loggedIn,
  '/travel/login/loginByDoubleFactor': loggedIn,
  '/travel/login/loginVerification': perhapsText(fields('stauts message')),
  '/travel/login/isCanChangeCompany': fields('stauts message'),
  '/travel/loginContext': perhapsText({
    userVO: {
      ...session,
      ...fields(`
        userCnName mobilePhone compName costCenterId
        loginKey cid company sex email idNumber userDept rankName costCenterName headPortrait userAuthWay accessToken`),
    },
  }),
  'GET /travel/base/logout': 'value',
  '/travel/login/saveMobilePhone': 'value',

  '/travel/login/getUserLoginKeyAndCid': fields('cid userAuthWay mobilePhone'),
  '/travel/login/modifyUserPassword': perhapsEnvelope(fields('result')),
  '/travel/login/sendValidateCode': perhapsText(fields('code mobile message')),
  '/travel/login/getVerificationCode': fields('code message'),
  '/travel/login/checkVerIfCode': perhapsEnvelope('value'),

  '/travel/login/loginByOssaryToken': envelope('value'),
  '/travel/login/getCompanyListByToken': envelope(fields('cid cname isStoped linkPhone accessToken')),
  '/travel/login/getUserNameByInegrateInfo': perhapsEnvelope('value'),
  '/travel/login/checkIsBindSingleUser': envelope('value'),
  '/travel/login/bindUser': envelope('value'),
  '/travel/login/wirteCookies': envelope('value'),
  '/travel/login/getOnlineOauthorAddress': perhapsEnvelope('value'),
  '/travel/login/getMoraHubOauthorAddress': perhapsEnvelope('value'),
  '/travel/home/weChatOauth2': 'value',
}
