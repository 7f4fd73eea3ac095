/*
 * Turns the order form for a stay into the platform's booking, checks it and sends it. The steps
 * share the form: one of them reads the application again and stores it there, so the later ones
 * judge the fresh state. The last check already sends the complete booking made by `toBooking`.
 * After sending, an order is recognised by its day, its application and its remark.
 */
import httpService from '@/api'
import { read, write } from '@/api/read'
import type { Traveller } from '@/api/records/application'
import type { RecuperationOrder, StayBooking } from '@/api/records/recuperation'
import type { User } from '@/api/records/people'
import { codeIs } from '@/api/result'
import { lackPapers } from '@/components/application/steps'
import type { OrderKind } from '@/components/booking/ordering/use-ordering'
import { hasBannedWords } from '@/components/booking/ordering/remark'
import type { Step } from '@/components/form/checks'
import { isArrivalOver } from '@/components/hotel/dates/stay'
import { readStay, readStays } from '@/components/order/recuperation/stay'
import { format, getLan, textsOf } from '@/locales'
import { loginContext } from '@/session'
import type { Asked } from '@/utils/asked'
import { billTypeTravel } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { completeToBook } from '@/utils/application-to-book'
import { dayText } from '@/utils/day-text'
import { objectionToBooking, suspensionRules, tripRules } from '@/utils/gates/booking-rules'
import { withHotline } from '@/utils/hotline'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { added } from '@/utils/sending-once'
import { wholeList } from '@/utils/whole-list'
import { hasWeekend } from '../stay'
import { readBasis } from './applications'
import { lastDayOf, priceOf, type StayEntry } from './house'

/** How a stay for recuperation is ordered. */

export interface StayForm {
  /**
   * `isOutdated` replaces this with a new object during the checks, so read it from the form each
   * time instead of keeping an earlier reference.
   */
  entry: StayEntry
  /** With the papers and numbers that they have now. */
  travelApplyUsers: Traveller[]
  papers?: Asked<true>
  /** Whoever orders it. */
  userInfo?: Asked<User | null>
  /**
   * A created order carries it as `memo`, by which `arrival` tells apart stays of the same day and
   * application.
   */
  remark: string
}

/**
 * Reads only what `userInfo` and the travellers hold at this moment, without waiting, so
 * `lacksPeople` has to come first. A stay is for one person: with none or several travellers,
 * `travelers` goes out empty.
 */
export function toBooking(form: StayForm): StayBooking {
  const { entry, travelApplyUsers: travellers, userInfo, remark } = form
  const { house, product, checkinDate, basis } = entry
  const { application } = basis
  const { userCnName, mobilePhone, userId, hotelSrc } = userInfo?.data ?? {}
  // Rows are joined in their order, so A and B give "A, B", and an application without details
  // gives an empty text. The result is used for both cost centre fields.
  const costCenterName = (application.travelApplyDetail ?? []).map((row) => row.costCenterName).join(', ')
  // Some fields are read by name through this looser type, so the compiler won't notice a misspelt
  // one.
  const known = application as Record<string, unknown>
  // The daily prices added up, or the package price where there are none. The same sum is the
  // total and the company's part, and the person's part is 0.
  const total = priceOf(product)
  return {
    cid: loginContext().loginOrgId,
    hotelId: house.hotelId,
    hotelName: house.hotelName,
    hotelAddress: house.address,
    roomId: product.roomId,
    roomName: product.roomName,
    checkinDate,
    source: house.source || hotelSrc,
    cityCode: house.cityCode,
    cityName: house.cityName,
    bookedName: userCnName,
    bookedPhone: mobilePhone,
    bookedId: userId,
    contactName: userCnName,
    contactPhone: mobilePhone,
    contactId: userId,
    cancelRule: product.cancelRule,
    days: product.days,
    supportSpecialInvoice: product.supportSpecialInvoice,
    breakfastDesc: product.breakfastDesc,
    platform: 'app',
    productId: product.productId,
    travelApplySyncDTO: {
      cid: application.cid,
      cName: known.cname,
      applyId: application.id,
      travelApplyNum: application.travelApplyNum,
      startCity: application.startCity,
      endCity: application.endCity,
      reason: application.reason,
      startDate: application.startDate,
      endDate: application.endDate,
      userName: application.userCnName,
      userPhone: known.userMobilePhone,
      travelTypeName: application.travelType,
      costCenterName,
      applyType: application.applyType,
      orderCostCenterName: costCenterName,
      departmentName: (application.user as { compName?: string } | undefined)?.compName,
      invoiceTitle: '',
      operator: application.userCnName,
      costBelongName: known.costBelongName,
    },
    totalAmount: total,
    corpPayType: 0,
    personPayAmount: 0,
    payOrderNum: '',
    comPayAmount: total,
    productType: '',
    travelers:
      travellers.length === 1
        ? travellers.map((one) => ({
            userName: one.userCnName,
            mobile: one.mobilePhone,
            idNumber: one.idNumber,
            userId: one.userId,
            vipCustomer: '',
            standardAmount: house.recuperationStandard ?? 0,
          }))
        : [],
    remark,
    productSpec: product.productSpec ?? '',
  }
}

// ---- what it must pass ----

const text = textsOf('recuperation')

/** The form shows before them, and the order needs them. */
const lacksPeople: Step<StayForm> = async ({ papers, userInfo }) => {
  // It waits for both requests and raises no objection of its own. Whatever the form doesn't have
  // is skipped.
  await withLoading(Promise.all([papers?.known(), userInfo?.known()]))
  return undefined
}

/** Its application can be changed, or given up, while people still look at the form. */
const isOutdated: Step<StayForm> = async (form) => {
  const basis = await withLoading(retryOnce(() => readBasis(form.entry.basis.application)))
  // The fresh basis has to be in the form before `isNotAgreed`, `isElsewhere` and `toBooking` read
  // it. Otherwise a stay moved to another weekend would be checked against its former days.
  form.entry = { ...form.entry, basis }
  const kind = 'recuperation'
  // The completed application serves only the rules below. The form keeps the one from
  // `readBasis`.
  const application = await withLoading(completeToBook(basis.application, kind))
  const people = application.travelApplyUsers ?? []
  return withLoading(objectionToBooking({ kind, application, people }, [...tripRules, ...suspensionRules]))
}

const lacksHouse: Step<StayForm> = ({ entry: { house } }) =>
  (!house.cityName?.trim() || !house.hotelName?.trim()) && {
    text: getLan('hotel_order.tipsMessage.hotelInfoNoFull'),
  }

/** It has to be what the application was agreed for: there, then, and over a weekend. */
const isNotAgreed: Step<Pick<StayForm, 'entry'>> = ({ entry }) => {
  const { basis, provinceId, checkinDate, product } = entry
  // An application without a last day is refused below, since any date text is greater than an
  // empty one.
  const { retreatStartTime = '', retreatEndTime = '', retreatScopeCode = '' } = basis.application
  if (!looseEqual(provinceId, retreatScopeCode))
    return { text: format(text('orderCheckProvinceTip'), [basis.province.name]) }
  // Days are compared as text, which works because `readBasis` cuts them to year, month and day.
  // Two days from 2027-05-08 end on 2027-05-09, which fits an agreement for the 8th and 9th. After
  // a move to the 15th the arrival is too early.
  if (checkinDate < retreatStartTime || lastDayOf(checkinDate, product.days) > retreatEndTime)
    return { text: format(text('orderCheckDateTip'), [dayText(retreatStartTime), dayText(retreatEndTime)]) }
  // A package without a usable length counts as one day, as it does in `lastDayOf`.
  return !hasWeekend(checkinDate, Number(product.days) || 1) && { text: text('orderCheckWeekTip') }
}

const FORBIDDEN = 1
const isElsewhere: Step<StayForm> = async ({ entry: { house, basis } }) => {
  // The house's city fills both pairs of city fields in the query.
  const { cityName: aCityName, cityCode: aCityId } = house
  const query = {
    applyId: basis.application.id!,
    dCityName: aCityName,
    dCityId: aCityId,
    aCityName,
    aCityId,
    cid: loginContext().loginOrgId,
    isRecuperation: 1 as const,
  }
  const limit = await withLoading(retryOnce(() => read.isLimitCityForSubmitOrder(query)))
  // Only this one answer refuses; every other value lets the order go on.
  return looseEqual(limit, FORBIDDEN) && { text: text('notAllowDifferentCityTip') }
}

/** The platform knows what is left of somebody's year. */
const isRefusedBeforehand: Step<StayForm> = async (form) => {
  // Called directly, not through `read`, because the step needs the answer's code and message.
  const answer = await withLoading(retryOnce(() => httpService.recuperationCreateCheck(toBooking(form))))
  // Code 500 without a message doesn't stop the order, and neither does any other code: there
  // would be nothing to tell people, and the order itself is still to be sent.
  return codeIs(answer, 500) && !!answer.message && { text: withHotline(answer.message, getLan('or')) }
}

/**
 * The order matters. People are loaded before anything uses them, the checks on the form alone
 * come before the requests about the application, and `isOutdated` comes before those that rely on
 * its fresh basis. The platform's own check is last, as it needs the finished booking.
 */
export const staySteps: readonly Step<StayForm>[] = [
  lacksPeople,
  (form) => lackPapers({ form }),
  lacksHouse,
  hasBannedWords,
  ({ entry }) => isArrivalOver(entry),
  isOutdated,
  isNotAgreed,
  isElsewhere,
  isRefusedBeforehand,
]

// ---- sending ----

export const stayBooking: OrderKind<StayBooking, true> = {
  billType: billTypeTravel.recuperateOrderRefundApprove,
  list: '/src/pages/package-recuperation/recuperation-order-list/recuperation-order-list',
  admit: async (booking) => booking,
  // The application has been agreed to: nobody is asked again.
  needsApproval: () => false,
  engineModel: () => ({}),
  async send(booking) {
    // The answer isn't used, so success here means only that the call didn't throw.
    await write.createRecuperationOrder(booking)
    return true
  },
  // An empty result from `withHotline` falls back to the general text.
  tellRefusal: (reason) =>
    modal.showAlert(getLan('tips'), withHotline(reason, getLan('or')) || text('orderFail')),
  // Some platforms name the house in an order, others the package: the application knows it by its day.
  arrival: ({ checkinDate, travelApplySyncDTO: { applyId }, remark }) =>
    added<RecuperationOrder, true>({
      // The list supplies the candidates by day and application, and the single order is then read
      // to compare the remark.
      among: () => wholeList(readStays),
      maker: null,
      facts: { checkinDate, travelApplyId: applyId },
      details: { read: ({ id }) => readStay(id), facts: { memo: remark } },
      // The same value as `send` returns, so an order found afterwards counts like one that was
      // confirmed.
      result: () => true,
    }),
}
