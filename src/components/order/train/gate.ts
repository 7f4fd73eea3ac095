import { read } from '@/api/read'
import { getNowFormatDate } from '@/utils/DateUtil'
import { remember } from '@/utils/remember'

const TEN_MINUTES = 10 * 60_000

const ask = remember(async (trainNum: string, takeoffPort: string, trainDate: string) => {
  const found = await read.getTrainPlatform({ trainNum, takeoffPort, trainDate })
  return found?.ticketEntrance?.replace('检票口', '') ?? ''
}, TEN_MINUTES)

interface Ride {
  trainNum?: string
  /** The station, by its code or name. */
  takeoffPort?: string
  startDate?: string
  /** Nobody goes to the gate without a ticket. */
  isIssued: boolean
}

/** Where one gets to the platform. Nobody asks for a train that has left. */
export async function ticketGate({ trainNum = '', takeoffPort = '', startDate = '', isIssued }: Ride) {
  const day = startDate.slice(0, 10)
  if (!isIssued || day < getNowFormatDate()) return ''
  return ask(trainNum, takeoffPort, day)
}
