import { copied, memberOf, parsed } from '../answers'
import { answerOf, body, calls, plainAnswer, resultOf } from '../calls'
import { paths } from '@/request/paths'

/** Employees who register themselves. */
export const registerService = calls('/travel/', {
  submitRegister: resultOf(
    (answer) => copied(parsed(answer) ?? {}, 'result', 'msg'),
    'user/submitRegisterReview',
  ),
  getContentFromCache: plainAnswer('user/getContentFromCache'),
  getCompanyByThirdCompId: plainAnswer('user/getCompanyByThirdCompId'),
  getRegisterParam: body({}, { path: paths.parameterSettings, sends: registrationSwitch }),
  getCompanyByCustomer: answerOf(companies, 'company/getCompanyByCustomer'),
  getCostCenterTreeList: body({}, 'company/getCostCenterTreeList'),
  findByXtdxid: resultOf(unparsedEnvelope, 'user/findByXtdxid'),
  verifCode: plainAnswer('user/verifCode'),
  updateRegisterReview: resultOf(unparsedEnvelope, 'user/updateRegisterReview'),
})

function registrationSwitch() {
  return JSON.stringify([{ paramName: 'IS_OPEN_EMPLOYEE_REGISTRATION', cid: '0' }])
}

function companies(answer: unknown) {
  const given = parsed(answer, {})
  return { ...(given as object), data: memberOf(given, 'result') || [] }
}

function unparsedEnvelope(answer: unknown) {
  return copied(answer, 'result', 'msg')
}
