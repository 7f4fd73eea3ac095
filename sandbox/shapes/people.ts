import type { Shape } from '../area.ts'

/** Employees also say who they are in their company. */
export const employee: Shape = {
  cname: 'value',
  compId: 'value',
  compName: 'value',
  costCenterId: 'value',
  costCenterName: 'value',
  rankId: 'value',
  rankName: 'value',
  dxid: 'value',
  userCode: 'value',
  idNumber: 'value',
  sex: 'value',
}

export const certificate: Shape = {
  cid: 'value',
  userId: 'value',
  idType: 'value',
  idTypeName: 'value',
  idNumber: 'value',
  expirationDate: 'value',
}

/** An identity card names its person, too. */
export const ofIdentityCard: Shape = {
  userCnName: 'text',
  cardEnglishName: 'value',
  birthday: 'text',
  nationalityName: 'text',
}
