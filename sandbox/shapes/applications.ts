import { checkShape, type Shape } from '../area.ts'
import { CAR } from '../rules/cars.ts'
import { RECUPERATION } from '../rules/recuperation.ts'

const share: Shape = { costCenterId: 'value', costCenterName: 'value', percent: 'value', userId: 'text' }

const record: Shape = {
  cid: 'value',
  userId: 'value',
  userCnName: 'value',
  applyType: 'value',
  billType: 'value',
  reason: 'value',
  remark: 'text',
  startDate: 'value',
  endDate: 'value',
  travelType: 'text',
  travelTypeId: 'text',
  travelTypeSpot: 'value',
  reimburseType: 'value',
  travelerMobilePhone: 'value',
  startCity: 'value',
  startCityCode: 'value',
  startVillage: 'text',
  endCity: 'value',
  endCityCode: 'value',
  endVillage: 'text',
  transportation: 'text',
  travelApplyUsers: [
    {
      userId: 'value',
      userCnName: 'value',
      rankId: 'value',
      rankName: 'value',
      mobilePhone: 'value',
      idNumber: 'value',
      costCenterId: 'value',
      costCenterName: 'value',
    },
  ],
}

/** To whom a trip is charged. Where nothing is chosen any more, that is said, too: '' ends what stood there. */
export const accounts: Shape = Object.fromEntries(
  `costItemID expenditureType expTypeCode expTypeName wbsId wbsName taskNumber taskName famProjectNumber famProjectName
  costOrgCode costOrgName costBelongCode costBelongName businessSubcateCode businessSubcateName profitCenterId profitCenterName
  equipmentUnitId equipmentUnitName subItemId subItemName`
    .split(/\s+/)
    .map((name) => [name, 'text']),
)

const ofTrip: Shape = {
  ...accounts,
  failId: 'text',
  totalDate: 'value',
  startParentCityCode: 'text',
  endParentCityCode: 'text',
  dispatchType: 'text',
  dispatchStatus: 'flag',
  budgetTypeId: 'value',
  budgetType: 'text',
  openBookFlight: 'flag',
  isCostShare: 'flag',
  travelRangeYN: 'text',
  traTools: 'text',
  travelApplyUsers: [{ sex: 'value' }],
  travelApplyDetail: [share],
  billCostCenters: [
    { cid: 'value', costCenterId: 'value', costCenterName: 'value', userId: 'text', billTypeID: 'value' },
  ],
}

const ofRecuperation: Shape = {
  retreatStartTime: 'value',
  retreatEndTime: 'value',
  retreatScopeName: 'value',
  retreatScopeCode: 'value',
  productSpec: 'value',
  rideTypes: 'text',
}

/** Of an application that is made, or handed in again. */
export function checkRecord(sent: { applyType?: unknown }): void {
  checkShape(sent, record)
  if (Number(sent.applyType) !== CAR) checkShape(sent, ofTrip)
  if (Number(sent.applyType) === RECUPERATION) checkShape(sent, ofRecuperation)
}

/** What an application for a car says besides. Who has it approved leaves out what approvers don't go by. */
export function checkCarApplication(sent: object): void {
  const isForApproval = 'billType' in sent && typeof sent.billType === 'string'
  checkShape(sent, {
    startTime: 'value',
    endTime: 'value',
    startVillage: 'value',
    endVillage: 'value',
    requlationId: 'value',
    requlationName: 'value',
    travelApplyDetail: [
      { costCenterId: 'value', costCenterName: 'value', userId: 'value', percent: 'value' },
    ],
    ...(isForApproval
      ? { dispatchType: 'text', dispatchStatus: 'flag' }
      : { budgetTypeId: 'value', openBookFlight: 'flag', travelApplyUsers: [{ sex: 'value' }] }),
  })
}

const change: Shape = {
  id: 'value',
  billId: 'value',
  billTypeID: 'value',
  applyType: 'value',
  travelApplyNum: 'value',
  zcid: 'value',
  userCnName: 'value',
  aprvUserName: 'value',
  creditFractionEmpty: 'flag',
  changeReason: 'value',
  reason: 'value',
  startDate: 'value',
  endDate: 'value',
  totalDate: 'value',
  startCity: 'value',
  endCity: 'value',
  transportation: 'text',
  remark: 'text',
  openBookFlight: 'flag',
  orderReimburseStatus: 'flag',
  travelApplyDetail: [share],
  detailTravelApply: [share],
  billCostCenters: [share],
}
const ofChangedTrip: Shape = {
  ...accounts,
  costItemName: 'text',
  travelType: 'text',
  travelTypeId: 'text',
  travelTypeSpot: 'text',
  reimburseType: 'text',
  state: 'value',
  isChangeAccountFile: 'flag',
  travelApplyUsers: [
    { userId: 'value', userCnName: 'value', idCard: 'value', last_name: 'value', costCenterId: 'value' },
  ],
}

export function checkChange(sent: { id?: unknown; applyType?: unknown }): void {
  checkShape(sent, change)
  if (Number(sent.applyType) !== CAR) checkShape(sent, ofChangedTrip)
}

export const deletion: Shape = { id: 'value', reason: 'value' }
/** Of an application as a whole; the workflow engine names no cost centre. */
export const cancellation: Shape = { id: 'value', userId: 'value', costCenterId: 'text' }
/** Of one that was changed before: its record goes along. */
export const changedCancellation: Shape = {
  id: 'value',
  cid: 'value',
  applyType: 'value',
  travelApplyNum: 'value',
  changeReason: 'value',
  costCenterId: 'text',
  billTypeID: 'value',
  aprvUser: 'value',
  aprvUserName: 'value',
}
export const tripCancellation: Shape = { id: 'value', cid: 'value', userId: 'value' }
/** Of a change that waits for approval. */
export const withdrawal: Shape = {
  id: 'value',
  cid: 'value',
  userId: 'value',
  applyType: 'value',
  travelApplyNum: 'value',
  changeReason: 'value',
  orderReimburseStatus: 'flag',
}
export const snapshot: Shape = {
  id: 'value',
  applyNum: 'value',
  cid: 'value',
  userId: 'value',
  authWay: 'value',
}
