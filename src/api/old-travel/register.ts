import { copied, memberOf, parsed } from '../answers'
import { answerOf, body, calls, plainAnswer, resultOf } from '../calls'
import { paths } from '@/request/paths'
import type { RegistrationReview } from '../records/approval'
import type { Id } from '../records/common'
import type { CostCenter, SystemParameter } from '../records/parameters'
import type { RegistrationAnswer, StaffCompany, StaffRecord } from '../records/registration'

/** Employees who register themselves. */
export const registerService = calls('/travel/', {
  submitRegister: resultOf(
    (answer) => copied(parsed(answer) ?? {}, 'result', 'msg'),
    'user/submitRegisterReview',
  ),
  getContentFromCache: plainAnswer<unknown, RegistrationAnswer<StaffRecord[][]>>('user/getContentFromCache'),
  getCompanyByThirdCompId: plainAnswer<string[], RegistrationAnswer<StaffCompany[]>>(
    'user/getCompanyByThirdCompId',
  ),
  getRegisterParam: body<void, SystemParameter[]>(
    {},
    { path: paths.parameterSettings, sends: registrationSwitch },
  ),
  getCompanyByCustomer: answerOf(companies, 'company/getCompanyByCustomer'),
  getCostCenterTreeList: body<{ cid: Id }, CostCenter[]>(
    {},
    { path: 'company/getCostCenterTreeList', nothing: [] },
  ),
  findByXtdxid: resultOf(unparsedEnvelope, 'user/findByXtdxid'),
  verifCode: plainAnswer<{ verifCode: string }, { code?: Id; message?: string }>('user/verifCode'),
  updateRegisterReview: resultOf<RegistrationReview>(unparsedEnvelope, 'user/updateRegisterReview'),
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
