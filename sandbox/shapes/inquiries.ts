/*
 * Describes a request for prices, with its travellers and its cities as nested lists.
 */
import type { Shape } from '../area.ts'

/**
 * Flight and hotel dates share one kind of city row, where only typeId and destination are
 * 'value'.
 */
export const inquiry: Shape = {
  cid: 'value',
  applicationNumber: 'value',
  checkPriceOrderUserVOList: [{ userId: 'value', documentType: 'value', documentNumber: 'value' }],
  checkPriceOrderCityVOList: [
    {
      typeId: 'value',
      flightType: 'text',
      departureLocation: 'text',
      destination: 'value',
      departureDate: 'text',
      returnDate: 'text',
      checkInDate: 'text',
      checkOutDate: 'text',
    },
  ],
  contactName: 'text',
  contactPhoneNumber: 'value',
  contactEmail: 'text',
  note: 'text',
}
