import { ref, watch, type Ref } from 'vue'
import { read } from '@/api/read'
import { getNowFormatDate } from '@/utils/DateUtil'
import { remember } from '@/utils/remember'

const TEN_MINUTES = 10 * 60_000

const ask = remember(async (trainNum: string, takeoffPort: string, trainDate: string) => {
  const found = await read.getTrainPlatform({ trainNum, takeoffPort, trainDate })
  return found?.ticketEntrance?.replace('检票口', '') ?? ''
}, TEN_MINUTES)

export interface Ride {
  trainNum?: string
  /** The station, by its code or name. */
  takeoffPort?: string
  startDate?: string
  /** Nobody goes to the gate without a ticket. */
  isIssued: boolean
}

/** Nobody asks for a train that has left. */
async function findGate({ trainNum = '', takeoffPort = '', startDate = '', isIssued }: Ride) {
  const day = startDate.slice(0, 10)
  if (!isIssued || day < getNowFormatDate()) return ''
  return ask(trainNum, takeoffPort, day)
}

/** Where one gets to the platform. It shows from when there is a ticket, which may be issued or given back meanwhile. */
export function useGate(rideOf: () => Ride | undefined): Ref<string> {
  const gate = ref('')
  watch(
    rideOf,
    async (ride, _, onCleanup) => {
      let isOutdated = false
      onCleanup(() => (isOutdated = true))
      const found = ride ? await findGate(ride).catch(() => '') : ''
      if (!isOutdated) gate.value = found
    },
    { immediate: true },
  )
  return gate
}
