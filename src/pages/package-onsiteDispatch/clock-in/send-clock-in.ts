import httpService from '@/api'
import type { Id } from '@/api/records/common'
import type { ClockInRecord } from '@/api/records/onsite'
import { Refused, refusal } from '@/api/refusal'
import { getLan } from '@/locales'
import { sendingOnce } from '@/utils/sending-once'
import { ofDispatch, readClockIns } from '../clock-ins'

type Sent = Pick<ClockInRecord, 'location' | 'replenishTime' | 'replenishLocation'>

/**
 * A day has room for two: one that is sent again after a lost answer would use it up. Answers whether this very one is
 * recorded; false when an earlier one, thought lost, has turned out to be there, and the person should look first.
 */
export function sendingClockIns(applyId: () => Id) {
  const sending = sendingOnce<true>()

  return async (day: string, sent: Sent): Promise<boolean> => {
    const typed = { day, ...sent }
    const earlier = await sending.findEarlier(typed)
    if (earlier) return !earlier.isEdited
    return sending.send(() => submit(sent), {
      typed,
      contents: sent.replenishTime
        ? { replenishLocation: sent.replenishLocation }
        : { location: sent.location },
      read: async () =>
        ((await readClockIns(applyId()))[day] ?? []).map((one) => ({ ...one, id: one.replenishTime })),
      result: () => true,
    })
  }

  async function submit(sent: Sent): Promise<true> {
    const answer = await httpService.submitOnsiteRecord({ ...ofDispatch(applyId()), ...sent })
    const reason = refusal('submitOnsiteRecord', answer)
    if (reason !== undefined) throw new Refused(reason || getLan('onSiteDispatch.saveFail'))
    return true
  }
}
