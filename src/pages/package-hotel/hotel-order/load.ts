import { read } from '@/api/read'
import { loadCharge } from '@/components/booking/charge/load'
import { loginContext } from '@/session'
import { isOn } from '@/utils/commonUtil'
import { readSettings } from '@/utils/settings'
import { parameters, type HotelOrderForm, type ReasonField } from './order-form'

export function loadOrder(form: HotelOrderForm): Promise<void> {
  const { cityName = '', cityCode, cityId, isHotelBook } = form.entry.filterParams
  const trip = {
    kind: 'hotel',
    to: { name: cityName, code: cityCode || cityId },
    isBookOther: isOn(isHotelBook),
    settings: () => readSettings(parameters),
  } as const
  return loadCharge(form, trip, [() => readReasons(form)])
}

const lists: Record<ReasonField, string> = {
  overReason: 'HOTEL_STANDARD_REASON',
  emergencyReason: 'HOTEL_EMERGENCY_REASON',
}

/** Which of them are asked for can change with who pays. */
async function readReasons(form: HotelOrderForm): Promise<void> {
  const { isOverStandar, isOverStandarSelfPay, isEmergencyQuery } = form.entry.hotelRoom
  const wanted = [
    ...(isOverStandar || isOverStandarSelfPay ? (['overReason'] as const) : []),
    ...(isEmergencyQuery ? (['emergencyReason'] as const) : []),
  ]
  const cid = loginContext().loginOrgId
  await Promise.all(
    wanted.map(async (field) => {
      form.reasonLists[field] = (await read.getReasonList({ cid, paramName: lists[field] })) ?? []
    }),
  )
}
