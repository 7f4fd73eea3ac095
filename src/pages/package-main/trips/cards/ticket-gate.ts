import httpService from '@/api'
import type { TripOrder } from '@/api/records/trip'
import { codeIs } from '@/api/result'
import { addDay, getNowFormatDate } from '@/utils/DateUtil'
import { remember } from '@/utils/remember'

const TEN_MINUTES = 10 * 60_000
const ISSUED = 1

const ask = remember(async (trainNum: string, takeoffPort: string, trainDate: string) => {
  const { data } = await httpService.getTrainPlatform({ trainNum, takeoffPort, trainDate })
  return data?.ticketEntrance?.replace('检票口', '') ?? ''
}, TEN_MINUTES)

/** Where one gets to the platform. Stations settle it for the next day; for later ones nobody is asked. */
export async function ticketGate({
  orderTitle,
  startDate = '',
  orderStatus,
  exDataMap,
}: TripOrder): Promise<string> {
  const day = startDate.slice(0, 10)
  const today = getNowFormatDate()
  if (!codeIs(orderStatus, ISSUED) || day < today || day > addDay(today, 1)) return ''
  return ask(orderTitle ?? '', exDataMap?.takeoffPort ?? '', day)
}
