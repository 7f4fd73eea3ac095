import { envelope, fields, inOrder, perhapsEnvelope, type Answers } from './notation.ts'

/** Prices of a trip abroad that staff find out on request. */
export const inquiries: Answers = {
  '/travel/checkPrice/getCheckPriceByParam': perhapsEnvelope(
    envelope({
      ...fields('contactName contactPhoneNumber contactEmail note'),
      checkPriceOrderUserVOList: fields(`
      userId chineseName|userCnName englishName documentType documentNumber expirationDate nationality gender birth
    `),
      checkPriceOrderCityVOList: inOrder(
        fields(
          'typeId flightType departureLocation destination departureDate returnDate checkInDate checkOutDate',
        ),
      ),
    }),
  ),
  '/travel/checkPrice/saveCheckPrice': fields('code message'),
  '/travel/checkPrice/cancelCheckPrice': fields('code message'),
}
