/*
 * Turns the filled-in cost form into the flat record that is sent to the platform. Nested choices
 * such as standard, invoice, area and payee are unfolded into id and name fields, the session
 * supplies the company and the user, and the members are joined into comma-separated lists. Order
 * counts at the end of the literal: both spreads there can overwrite liveCount, first with the
 * nights of a hotel, then with dayNum where a stay is asked for.
 */
import { sysConfigTravel } from '@env/index'
import { contentsOf } from '@/components/attachment/attachment'
import { loginContext } from '@/session'
import { isExempt, percentOf } from './amounts'
import { asksFor, hasHotel, isByPlane, nameOfStandard, type CostForm } from './cost-form'
import { kindOf } from './cost-kinds'

/** What is sent of a cost; the platform makes one record for each person of it. */
export function recordOf(form: CostForm) {
  const { loginOrgId: cid, userId, userDisplayName } = loginContext()
  // Decides which field becomes aCityName: destination for a kind with a range, endPoint for the
  // others.
  const { isRange } = kindOf(form.costTypeId)
  // These four may be unset: a missing standard or invoice then gives undefined, a missing area or
  // payee empty strings.
  const { invoice, area, payee, standard } = form
  return {
    id: form.id,
    cid,
    totalAmount: String(Number(form.amount)),
    costType: form.costTypeName,
    costTypeId: form.costTypeId,
    startDate: form.startDate,
    endDate: form.endDate,
    dCityName: form.startPoint,
    aCityName: isRange ? form.destination : form.endPoint,
    reason: form.reason,
    applyId: form.applyId,
    costItemID: '',
    objTypeId: standard?.id,
    objTypeName: standard && nameOfStandard(standard),
    servicesFee: standard?.price,
    dayRuleType: standard?.dayRuleType,
    subsidyType: form.pricing,
    billCostCenters: [],
    typeId: '2',
    pictureData: contentsOf(form.files),
    orderStatus: '9999',
    remark: form.remark,
    userId,
    replaceUserId: form.members.map((member) => member.userId).join(','),
    userCnName: form.members.map((member) => member.userCnName).join(','),
    model: sysConfigTravel.customer,
    discarCount: form.carDays,
    passengerName: userDisplayName,
    invoiceTypeId: invoice?.id,
    invoiceTypeName: invoice?.typeName,
    invoiceTypeCode: invoice?.typeCode,
    expenseType: form.expense?.expenseTypeCode,
    isCostShare: form.isCostShare,
    liveCount: form.days as number | string,
    // A train has none, though one may still stand there from a flight.
    airportPrice: (isByPlane(form) && form.fund) || 0,
    cabinName: form.seat?.seatTypeName ?? '',
    categoryname: area?.categoryName ?? '',
    categoryId: area?.categoryId ?? '',
    vehicleType: form.tool?.saveId ?? 0,
    payeeId: payee?.userId ?? '',
    payeeName: payee?.userCnName ?? '',
    aCityId: form.aCityId,
    taxRateTemp: form.taxRate,
    amountTax: form.taxAmount || 0,
    amountTaxRate: isExempt(form.taxRate) ? 0 : (percentOf(form.taxRate) / 100).toFixed(3),
    ...(hasHotel(form) && {
      hotelName: form.hotelName,
      liveCount: form.nights,
      livePersonCount: form.guests,
      unitPrice: form.unitPrice,
    }),
    // Where both are asked for, the reimbursement system goes by these.
    ...(asksFor(form, 'stay') && { livePersonCount: form.personNum || 0, liveCount: form.dayNum || 0 }),
  }
}

/**
 * Derived from recordOf, so a field added or renamed there is checked wherever records are sent or
 * compared.
 */
export type SentCost = ReturnType<typeof recordOf>
