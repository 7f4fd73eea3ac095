import type { BookedPassenger, TrainBooking } from '@/api/records/train-booking'
import { chargeToRecord } from '@/components/booking/charge/record'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { isBerth, isOver, isOverForAny, rankOf, reasonOf, seatsAllowed, type TrainOrderForm } from './order-form'

/** yyyy-MM-dd of yyyyMMdd */
export const dayOf = (date = ''): string => date.replace(/^(\d{4})(\d\d)(\d\d).*$/, '$1-$2-$3')

const IDENTITY_CARD = 1
const ADULT = 1

function toPassengers(form: TrainOrderForm): BookedPassenger[] {
  const { seat, travelApplyUsers } = form
  return travelApplyUsers.map((one) => ({
    userId: one.userId,
    userName: one.userCnName,
    userCnName: one.userCnName,
    mobilePhone: one.mobilePhone,
    idNumber: one.idNumber,
    idType: IDENTITY_CARD,
    idTypeName: getLan('train_order.carType'),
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

/** What is sent to each check, and to book or to change. */
export function toOrder(form: TrainOrderForm): TrainBooking {
  const { search, train, seat, places, settings, userInfo, change } = form
  return {
    ...chargeToRecord(form),
    cid: loginContext().loginOrgId,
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
    finallyPrice: seat.price,
    servicesFee: seat.serviceFee,

    trainNum: train.trainNo,
    startDate: dayOf(train.startDate),
    endDate: dayOf(train.arriveDate ?? train.startDate),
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
    passengerList: toPassengers(form),
    bookedName: userInfo?.userCnName,
    bookedPhone: userInfo?.mobilePhone,
    ...(change && {
      orderId: change.order.id,
      orderNum: change.order.orderNum,
      changeReason: change.reason,
      rcExplain: change.explanation,
    }),
  }
}
