import { fields, perhapsEnvelope, resultEnvelope, sometimes, type Answers } from './notation.ts'

const invoiceType = fields('id typeName typeCode taxPoint')

const item = fields(`
  costType costTypeId startDate endDate dCityName aCityName aCityId passengerName replaceUserId totalAmount remark
  objTypeId objTypeName subsidyType servicesFee dayRuleType discarCount
  liveCount livePersonCount unitPrice hotelName categoryId categoryname
  vehicleType cabinName airportPrice expenseType payeeId payeeName
  invoiceTypeId invoiceTypeName invoiceTypeCode amountTaxRate amountTax`)

/** Costs of a trip that people enter by hand. */
export const costItems: Answers = {
  '/travel/travelmanagement/costTypeList': fields('id paramValue icon2'),
  '/travel/travelmanagement/getHolidays': fields('day'),
  '/travel/billInvoice/invoiceTypeList': perhapsEnvelope(resultEnvelope(invoiceType)),

  // What the form begins with: the application's days for a new cost, the cost itself for one that is there.
  '/travel/orderCreate/getOrderCreateAdditionalForJz': perhapsEnvelope(
    resultEnvelope({
      ...item,
      ...fields('applyId reason travelType isCostShare'),
      invoiceTypeList: invoiceType,
      subsidyTypeInfoMap: {
        costType: 'value',
        subsidyTypeSettings: {
          ...fields('id typeName categoryname price dayRuleType costType'),
          ...sometimes('objTypeId'),
        },
      },
    }),
  ),
  '/travel/orderCreate/findByIdAndCidAndTypeIdAndUserID': {
    ...item,
    ...fields(`
      id cid applyId userId userCnName reason typeId orderStatus model isCostShare costItemID taxRateTemp`),
  },
  '/travel/orderCreate/getPersonalAccountList': {
    relatedTravelApply: fields('reason startDate endDate'),
    expenseConfirmed: 'value',
    personalAccounts: fields(`
      id push applyId costType costTypeId passengerName startDate endDate totalAmount`),
  },

  '/travel/orderCreate/getSaveOrderJzVerify': resultEnvelope(fields('messageType msg')),
  // Its code says whether the cost is saved.
  '/travel/viruzoraz/saveOrderJz': fields('code message result'),
  // Only the word true says that they are gone.
  '/travel/orderCreate/deletePersonalAccountList': 'value',
}
