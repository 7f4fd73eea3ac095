/*
 * Plays one whole journey against the sandbox through the service itself, with no page in between.
 * Later steps live on earlier answers: the login names the person, the lists supply trip type,
 * cost centre and traveller, and these make up the bill. The order is therefore fixed, and the
 * last step needs the first submission to have succeeded.
 */
import { expect, test } from 'vitest'
import httpService from '@/api'
import { base64Encode, rsaEncryptLong } from '@/request'
import { storeLoginContext } from '@/session'
import { dayFromNow } from '../../sandbox/state/clock'
import { noAccounts } from '../../sandbox/test-applications'
import { useSandbox } from '../../tests/app-at-sandbox'
import { refusal } from './refusal'

useSandbox()

const credential = (text: string) => rsaEncryptLong(base64Encode(text))

/**
 * Asks for the companies with the account merely encrypted, then logs in to the first one with
 * account, password and company id in base64 before encryption. If no company comes back, reading
 * `cid` throws and the login is never sent.
 */
async function logIn(account: string, password: string) {
  const companies = await httpService.getCompanyList({ userName: await rsaEncryptLong(account) })
  const company = Array.isArray(companies) ? companies[0] : undefined
  return httpService.loginPassWord({
    userName: await credential(account),
    loginPssd: await credential(password),
    cid: await credential(company!.cid),
    cardType: company!.userAuthWay,
    verifCode: '',
  })
}

test('from the login to an application in review', async () => {
  expect((await logIn('wangjianye', 'wrong'))?.message).toBeTruthy()
  // The refused attempt must leave no login behind, which can only be seen before the good one.
  expect(await httpService.getLoginContext()).toEqual({})
  const answer = await logIn('lilan', 'Sea!Wind2047')
  expect([answer?.stauts, answer?.message]).toEqual([undefined, ''])

  const user = (await httpService.getLoginContext())!.userVO!
  // Strings from here on: the expectation on the home page compares `userId` strictly, so 7 would
  // not match '7'.
  const [cid, userId] = [String(user.cid), String(user.userId)]
  // `logIn` only calls the service, so the session is filled here.
  storeLoginContext({ LoginContext: { userId, loginOrgId: cid } })

  const person = { cid, userId }
  const home = await httpService.getHomeUserInfo({
    userParams: person,
    parametersList: [{ cid, paramName: 'APPLY_STRONGLY_RELATE' }],
    rankParams: { cid },
    overTimeApplyParams: { ...person, searchType: 1 },
    untraveledOrderParams: { ...person, corpPayType: 0 },
    confirmOrderParams: { ...person, pageNum: 1, pageSize: 10 },
  })
  expect(home).toMatchObject({ code: 200, data: { user: { userId }, rank: { isApplyRelation: 1 } } })

  const parameters = await httpService.getSystemParameters({ cid, paramNameList: ['AUDITSET_TYPE_CONTROL'] })
  expect(parameters.data).toMatchObject([{ paramName: 'AUDITSET_TYPE_CONTROL', paramValue: 'true' }])
  const types = await httpService.getTravelTypeByApply({
    cid,
    applyTypes: 0,
    isStop: 0,
    paramName: 'TRAVEL_TYPE',
    pageNum: 0,
    pageSize: 10000,
  })
  const centers = await httpService.getCostCenterPage({ cid, pageNum: 0, pageSize: 10 })
  const people = await httpService.getEmployeeListByCondtion({ cid, userId, pageNum: 0, pageSize: 10 })
  // The exclamation marks check nothing at run time: with an empty list the row is undefined, and
  // reading from it below throws.
  const [type, center, traveller] = [
    // The first that asks for no attachment.
    types.data!.data!.rows!.find(({ accessory }) => accessory !== '1')!,
    centers.data!.rows![0]!,
    people.data!.rows![0]!,
  ]
  expect(traveller.mobilePhone).toBe('13800002001')

  // One cost centre bears the whole trip, so the same share of 100 serves both the details and the
  // billed cost centres.
  const share = { costCenterId: center.id, costCenterName: center.name, percent: '100', userId }
  // Both ends count as days out: from day 5 to day 7 are days 5, 6 and 7, hence `totalDate` 3.
  const bill = {
    cid,
    userId,
    userCnName: user.userCnName,
    travelerMobilePhone: traveller.mobilePhone,
    applyType: 0,
    billType: 1,
    reason: '客户现场验收',
    remark: '',
    startDate: dayFromNow(5),
    endDate: dayFromNow(7),
    totalDate: 3,
    startCity: '北京',
    startCityCode: '110100',
    startParentCityCode: '110000',
    startVillage: '',
    endCity: '西安',
    endCityCode: '610100',
    endParentCityCode: '610000',
    endVillage: '',
    travelTypeId: type.id,
    travelType: type.paramValue,
    travelTypeSpot: '0',
    reimburseType: '0',
    transportation: '',
    traTools: '',
    travelRangeYN: '',
    failId: '',
    // This kind of trip is charged to none.
    ...noAccounts,
    dispatchType: '',
    dispatchStatus: 0,
    budgetTypeId: '0',
    budgetType: '',
    openBookFlight: 0,
    isCostShare: 0,
    travelApplyUsers: [
      { ...traveller, rankName: '主管', costCenterId: center.id, costCenterName: center.name },
    ],
    travelApplyDetail: [share],
    billCostCenters: [{ ...share, cid, billTypeID: '10001' }],
  }
  expect((await httpService.judgeEvectionApply(bill)).data?.message).toBe('')
  const submitted = await httpService.submitTravelBill(bill)
  expect(refusal('submitTravelBill', submitted)).toBeUndefined()

  const { data: application } = await httpService.getTravelApply({ id: submitted.data!.id! })
  expect(application).toMatchObject({ state: 2, reason: bill.reason, travelApplyNum: expect.any(String) })
  const list = await httpService.getTravelApplyListWithParam({
    cid,
    userId,
    pageNum: 0,
    pageSize: 10,
    state: '2',
  })
  // Exactly one: the person may have no other application in state 2 when the test starts.
  expect(list.data).toMatchObject({ total: 1, rows: [{ id: application!.id }] })
  const shown = await httpService.getTravelApplyListForHomePage({ cid, userId, applyTypeList: [0] })
  expect(shown.data!.map(({ id }) => id)).toContain(application!.id)

  // The same bill once more has to be refused, with words that there is already an application.
  expect(refusal('submitTravelBill', await httpService.submitTravelBill(bill))).toContain('已有出差申请')
})
