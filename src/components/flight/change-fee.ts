import httpService from '@/api'
import type { Cabin, Flight } from '@/api/records/flight'
import type { FlightBooking, FlightSearch } from '@/api/records/flight-booking'
import { agreementTo } from '@/components/form/agreement'
import { getLan } from '@/locales'
import { modal, withLoading } from '@/utils/ModalsManager'
import { inYuan } from '@/utils/money'
import type { SeatForm } from './seat'

/** Whether the airline changes the ticket to this seat, and what it takes for it. */
export async function checkChange({ billNum, ticketNum }: FlightSearch, flight: Flight, cabin: Cabin) {
  const { takeoffPort, landingPort, flightDate, flightNum, airlineCode, source } = flight
  const check = httpService.flightChangeCheck({
    extra: cabin.extra,
    extInfo: cabin.extInfo,
    cabin: cabin.cabin,
    billNum,
    ticketNum,
    takeoffPort,
    landingPort,
    flightDate,
    flightNum,
    airlineCode,
    source,
  })
  return (await withLoading(check, getLan('ordering'))).data
}

/** What the airline takes, which is nothing where it has moved the flight itself: it names its fee all the same. */
export const changeFeeOf = ({ preChangeFee }: SeatForm['cabin'], freeWillFlag?: 'Y' | 'N'): number =>
  freeWillFlag === 'N' ? 0 : Number(preChangeFee ?? 0)

/**
 * The order with the fee of this moment, or nothing when that is too much: the form may have stood open since the seat was
 * chosen.
 */
export async function withFeeNow<Order extends Pick<FlightBooking, 'freeWillFlag' | 'preChangeFee'>>(
  order: Order,
  { search, flight, cabin }: SeatForm,
): Promise<Order | undefined> {
  if (order.freeWillFlag === 'N') return order
  async function feeNow(): Promise<number | undefined> {
    const verdict = await checkChange(search, flight, cabin)
    return verdict?.returnCode === '0000' ? Number(verdict.fee ?? 0) : undefined
  }
  const isSure = agreementTo(
    feeNow,
    async (fee) => {
      const question = `改签费已由${inYuan(cabin.preChangeFee)}变为${inYuan(fee)}，是否继续改签？`
      // The form tells it, too.
      cabin.preChangeFee = fee
      return (await modal.showConfirm(getLan('tips'), question)).confirm
    },
    Number(cabin.preChangeFee ?? 0),
  )
  return (await isSure()) ? { ...order, preChangeFee: cabin.preChangeFee } : undefined
}
