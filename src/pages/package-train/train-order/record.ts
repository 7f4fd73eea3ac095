/*
 * Turns the form into the flat record that checks, booking and approval work with. `toOrder` joins
 * the charge, the seat and train, one entry for each traveller, the first traveller, the booker
 * and, for a change, the old ticket. It takes the form as it is at the moment of the call, so a
 * record built earlier doesn't follow a later change of seat or reason.
 */
import type { User } from '@/api/records/people'
import type { BookedPassenger, TrainBooking } from '@/api/records/train-booking'
import { chargeToRecord, payerText } from '@/components/booking/charge/record'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { paperType } from '@/utils/identity-numbers'
import { trainDay } from '@/utils/train/order'
import {
  isBerth,
  isOver,
  isOverForAny,
  rankOf,
  reasonOf,
  seatsAllowed,
  type TrainOrderForm,
} from './order-form'

const ADULT = 1

function toPassengers(form: TrainOrderForm): BookedPassenger[] {
  // Everybody gets the same seat and price, while `isOver` is judged for each person. `rankId` can
  // be empty although a standard was applied: somebody travelling alone without a rank is judged
  // by that of the person who books.
  const { seat, travelApplyUsers } = form
  // Kind and name of the paper fall back separately, and only when null or undefined.
  return travelApplyUsers.map((one) => ({
    userId: one.userId,
    userName: one.userCnName,
    userCnName: one.userCnName,
    mobilePhone: one.mobilePhone,
    idNumber: one.idNumber,
    idType: one.idType ?? paperType.identityCard,
    idTypeName: one.idTypeName ?? getLan('train_order.carType'),
    piaoType: ADULT,
    piaoTypeName: getLan('train_order.piaoType.adult'),
    zwCode: seat.code,
    zwName: seat.name,
    price: seat.price,
    seatClass: seat.seatClass,
    passengerSex: one.sex,
    rankId: rankOf(one),
    rankName: one.rankName,
    costCenterId: one.costCenterId,
    costCenterName: one.costCenterName,
    isOver: isOver(form, one),
    passengerChaiBiaoSeat: seatsAllowed(form, one),
    auditUserList: [],
  }))
}

/** Orders name their traveller themselves, too, and are found by it later. */
function toFirstTraveller({ travelApplyUsers: [one] }: TrainOrderForm) {
  // Without travellers this is undefined, and spreading that into the order adds nothing.
  return (
    one && {
      replaceUserId: one.userId,
      replaceRankId: rankOf(one),
      passengerName: one.userCnName,
      passengerMobile: one.mobilePhone,
      idNumber: one.idNumber,
    }
  )
}

/** Each page that shows an order reads its booker by other names. */
const toBooker = ({ userCnName: name, mobilePhone: phone, email }: Partial<User> = {}) => ({
  userCnName: name,
  userCnNameMobile: phone,
  bookedName: name,
  bookedPhone: phone,
  contactName: name,
  contactPhone: phone,
  contactEmail: email,
})

/** What is sent to each check, and to book or to change. */
export function toOrder(form: TrainOrderForm): TrainBooking {
  const { search, train, seat, places, settings, userInfo, change } = form
  // `userId` is whoever is logged in. The traveller goes into `replaceUserId`, which may be
  // somebody else.
  const { loginOrgId: cid, userId } = loginContext()
  // Later spreads overwrite equal keys of earlier ones, so the charge comes first and the changed
  // ticket last. `totalAmount` is the price of one seat, 553 for two travellers as well; the
  // budget and deposit steps multiply by the number of people themselves. Without an arrival date
  // the train counts as arriving on the day it leaves, which the search for orders at the same
  // hours relies on.
  return {
    ...chargeToRecord(form),
    cid,
    userId,
    orderType: change ? 'G' : 'O',
    source: seat.source,
    flightdata: train,
    cabindata: {
      ...seat,
      isBerth: isBerth(seat),
      isOver: isOverForAny(form),
      seatAraeList: places.length ? [{ name: [...places] }] : [],
    },
    autoPay: settings.isHeldFirst ? 0 : 1,
    ifRceiveWSeat: form.takesStanding ? 1 : 0,
    totalAmount: seat.price ?? 0,
    originalPrice: seat.price,
    finallyPrice: seat.price,
    servicesFee: seat.serviceFee,

    trainNum: train.trainNo,
    cabinName: seat.name,
    startDate: trainDay(train.startDate),
    endDate: trainDay(train.arriveDate ?? train.startDate),
    takeoffTime: train.startTime,
    landingTime: train.arriveTime,
    lastTimeText: train.lastTimeText,
    takeoffPort: train.fromStation.code,
    landingPort: train.toStation.code,
    departureStationName: train.fromStation.name,
    arrivalStationName: train.toStation.name,
    departureCityName: search.from.city,
    arrivalCityName: search.to.city,
    dCityId: search.from.cityCode,
    aCityId: search.to.cityCode,

    remark: form.remark,
    overproofReason: reasonOf(form, 'overReason'),
    emergencyResaon: reasonOf(form, 'emergencyReason'),
    alipayType: payerText.company,
    passengerList: toPassengers(form),
    ...toFirstTraveller(form),
    ...toBooker(userInfo),
    ...(change && {
      orderId: change.order.id,
      orderNum: change.order.orderNum,
      changeReason: change.reason,
      rcExplain: change.explanation,
    }),
  }
}
