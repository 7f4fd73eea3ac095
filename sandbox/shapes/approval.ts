import type { Shape } from '../area.ts'

/** What every decision says, whatever it is about. */
export const decision: Shape = {
  cid: 'value',
  costCenterId: 'value',
  billId: 'value',
  billTypeID: 'value',
  aprvUser: 'value',
  aprvUserName: 'value',
  state: 'value',
  reason: 'text',
}

export const travellers: Shape = { zcid: 'value', travelApplyUsers: [{ userId: 'value' }] }

export const prices: Shape = { originalPrice: 'value', aprvAmount: 'value' }
