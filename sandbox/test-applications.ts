import { accounts } from './shapes/applications.ts'
import type { Application } from './state/applications.ts'

/** What clients send of an application that is there already, for tests that post it by themselves. */

/** Nothing of a company's accounts is chosen. */
export const noAccounts = Object.fromEntries(Object.keys(accounts).map((name) => [name, '']))

/** A draft, or one that came back, as it was read. */
export const handedIn = (application: Application) => ({
  ...noAccounts,
  ...application,
  billType: 1,
  failId: '',
  billCostCenters: application.travelApplyDetail.map((share) => ({
    ...share,
    cid: application.cid,
    billTypeID: '10001',
  })),
})

/** A change of one that is in effect. */
export const changed = (application: Partial<Application>, special: Partial<Application> = {}) => ({
  ...noAccounts,
  costItemName: '',
  transportation: '',
  remark: '',
  ...application,
  changeReason: '改期',
  billId: application.id,
  billTypeID: '10001',
  state: 2,
  zcid: application.cid,
  aprvUserName: application.userCnName,
  creditFractionEmpty: 'false',
  orderReimburseStatus: 1,
  isChangeAccountFile: false,
  travelApplyUsers: application.travelApplyUsers?.map((one) => ({
    ...one,
    idCard: one.idNumber,
    last_name: one.userCnName.slice(0, 1),
  })),
  detailTravelApply: application.travelApplyDetail,
  billCostCenters: application.travelApplyDetail,
  ...special,
})

/** Its maker gives it up. */
export const cancelled = ({ id, userId, travelApplyDetail }: Application) => ({
  id,
  userId,
  costCenterId: travelApplyDetail[0]?.costCenterId ?? '',
})
