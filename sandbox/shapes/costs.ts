import type { Shape } from '../area.ts'

/** What is entered of a cost always has all of these; what isn't asked for is empty. */
export const costItem: Shape = {
  id: 'text',
  cid: 'value',
  applyId: 'value',
  costType: 'value',
  costTypeId: 'value',
  totalAmount: 'value',
  startDate: 'value',
  endDate: 'text',
  dCityName: 'text',
  aCityName: 'text',
  aCityId: 'text',
  reason: 'text',
  remark: 'text',
  costItemID: 'text',
  subsidyType: 'text',
  liveCount: 'value',
  discarCount: 'value',
  userId: 'value',
  passengerName: 'value',
  replaceUserId: 'value',
  userCnName: 'value',
  payeeId: 'text',
  payeeName: 'text',
  typeId: 'value',
  orderStatus: 'value',
  billCostCenters: 'list',
  model: 'value',
  vehicleType: 'value',
  cabinName: 'text',
  airportPrice: 'value',
  categoryId: 'text',
  categoryname: 'text',
  taxRateTemp: 'text',
  amountTax: 'value',
  amountTaxRate: 'value',
}

export const costConfirmation: Shape = {
  cid: 'value',
  applyId: 'value',
  userId: 'value',
  totalAmount: 'value',
  costCenterId: 'value',
  costCenterName: 'value',
  travelType: 'text',
  travelTypeId: 'text',
  wbs: 'text',
  wbsName: 'text',
  remark: 'text',
}

export const confirmationWithdrawal: Shape = {
  cid: 'value',
  zcid: 'value',
  costCenterId: 'value',
  billTypeID: 'value',
  billId: 'value',
  state: 'value',
  aprvUser: 'value',
  aprvUserName: 'value',
}

export const tripEnd: Shape = {
  cid: 'value',
  userId: 'value',
  applyId: 'value',
  isCar: 'flag',
  isTrafficCar: 'flag',
  isWorkMeal: 'flag',
  realWork: 'value',
  startTime: 'value',
  endTime: 'value',
}

/** What is said of orders, or of whole trips. */
export const saidOfOrders: Shape = {
  cid: 'value',
  userId: 'value',
  idList: ['value'],
  comfirmStatus: 'value',
  suggest: 'text',
}

/** The accounts want to know who hands it in, and for which firm. */
export const push: Shape = {
  cid: 'value',
  userId: 'value',
  userDisplayName: 'value',
  thirdOrgId: 'value',
  thirdOrgName: 'value',
  thirdUserId: 'value',
  thirdUserName: 'text',
  thirdCompanyId: 'text',
  thirdUserCode: 'text',
  customer: 'value',
  rankId: 'value',
  dxid: 'text',
  applyId: 'value',
  typeId: 'value',
  subTable: 'text',
  travelReason: 'text',
  model: 'value',
  hostType: 'value',
  pushAmount: 'value',
  autopass: 'flag',
  agentUserId: 'text',
}

export const pushWithdrawal: Shape = {
  cid: 'value',
  userId: 'value',
  replaceUserId: 'value',
  applyId: 'value',
  travelApplyNum: 'value',
  ywid: 'value',
  push: 'value',
  // What was entered by hand has none.
  pushTime: 'text',
}

export const consumption: Shape = {
  id: 'value',
  cid: 'value',
  orderNum: 'value',
  orderType: 'value',
  travelTypeId: 'value',
  consumeConfirmFlag: 'value',
  consumeConfirmPerson: 'value',
  consumeConfirmReason: 'text',
  operateIp: 'text',
}
