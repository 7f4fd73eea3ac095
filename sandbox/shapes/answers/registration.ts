import { fields, resultEnvelope, type Answers } from './notation.ts'

/** Employees who ask for an account of their own. */
export const registration: Answers = {
  '/travel/user/verifCode': fields('code message'),
  '/travel/login/getRegisterSms': fields('code msg'),
  '/travel/user/getContentFromCache': resultEnvelope(fields('compid xsmc xtdxid yhdm')),
  '/travel/user/getCompanyByThirdCompId': resultEnvelope(fields('cname cid thirdCompId')),
  '/travel/user/submitRegisterReview': resultEnvelope('value'),
  '/travel/user/updateRegisterReview': resultEnvelope('value'),
}
