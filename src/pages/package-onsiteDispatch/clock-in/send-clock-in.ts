import httpService from '@/api'
import type { Id } from '@/api/records/common'
import type { ClockInRecord } from '@/api/records/onsite'
import { Refused, refusal } from '@/api/refusal'
import { getLan } from '@/locales'
import { timestamp } from '@/platform/clock'
import { added, formSender } from '@/utils/sending-once'
import { ofDispatch, readClockIns } from '../clock-ins'

type Sent = Pick<ClockInRecord, 'location' | 'replenishTime' | 'replenishLocation'>

/** Whoever taps again within this time means the same clock-in; later it is the way home. */
const SAME_MS = 60 * 60_000

/**
 * A day has room for two: one that is sent again after a lost answer would use it up. What was forgotten is another one as
 * soon as its sheet opens anew, which `startLater` tells.
 */
export function sendingClockIns(applyId: () => Id) {
  const newSending = () => formSender<object, unknown>({ name: '打卡', busy: '' })
  let later = newSending()
  let here = { send: newSending(), at: timestamp() }
  /** Sent without knowing what was there before: whether a lost answer had arrived, no list can tell then. */
  let isBlind = false

  function sendingOf({ replenishTime }: Sent): ReturnType<typeof newSending> {
    if (replenishTime) return later
    const at = timestamp()
    here = { send: at - here.at < SAME_MS ? here.send : newSending(), at }
    return here.send
  }

  const send = (day: string, sent: Sent): Promise<unknown> =>
    sendingOf(sent)({ day, ...sent }, async () => {
      const arrival = added({
        among: async () =>
          ((await readClockIns(applyId()))[day] ?? []).map((one) => ({ ...one, id: one.replenishTime })),
        maker: null,
        facts: sent.replenishTime
          ? { replenishTime: sent.replenishTime, replenishLocation: sent.replenishLocation }
          : { location: sent.location },
        result: () => true,
      })
      // Nobody misses a clock-in because a list can't be had.
      const before = async () => {
        const known = await arrival.before().catch(() => undefined)
        isBlind = !known
        return known
      }
      return { work: () => submit(sent), arrival: { ...arrival, before } }
    })

  /** The person has the records before his or her eyes, and decides: what is sent from now on is another clock-in. */
  function recordsSeen(): void {
    if (!isBlind) return
    isBlind = false
    startLater()
    here = { send: newSending(), at: timestamp() }
  }

  async function submit(sent: Sent): Promise<void> {
    const answer = await httpService.submitOnsiteRecord({ ...ofDispatch(applyId()), ...sent })
    const reason = refusal('submitOnsiteRecord', answer)
    if (reason !== undefined) throw new Refused(reason || getLan('onSiteDispatch.saveFail'))
  }

  const startLater = () => void (later = newSending())
  return { send, startLater, recordsSeen }
}
