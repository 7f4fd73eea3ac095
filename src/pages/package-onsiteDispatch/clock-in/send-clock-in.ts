import httpService from '@/api'
import type { Id } from '@/api/records/common'
import type { ClockInRecord } from '@/api/records/onsite'
import { Refused, refusal } from '@/api/refusal'
import { getLan } from '@/locales'
import { added, sendingOnce } from '@/utils/sending-once'
import { ofDispatch, readClockIns } from '../clock-ins'

type Sent = Pick<ClockInRecord, 'location' | 'replenishTime' | 'replenishLocation'>

/** A day has room for two: one that is sent again after a lost answer would use it up. */
export function sendingClockIns(applyId: () => Id) {
  const send = sendingOnce<object, unknown>({ name: '打卡', busy: '' })

  return (day: string, sent: Sent): Promise<unknown> =>
    send({ day, ...sent }, async () => ({
      work: () => submit(sent),
      arrival: added({
        among: async () =>
          ((await readClockIns(applyId()))[day] ?? []).map((one) => ({ ...one, id: one.replenishTime })),
        maker: null,
        facts: sent.replenishTime
          ? { replenishLocation: sent.replenishLocation }
          : { location: sent.location },
        result: () => true,
      }),
    }))

  async function submit(sent: Sent): Promise<void> {
    const answer = await httpService.submitOnsiteRecord({ ...ofDispatch(applyId()), ...sent })
    const reason = refusal('submitOnsiteRecord', answer)
    if (reason !== undefined) throw new Refused(reason || getLan('onSiteDispatch.saveFail'))
  }
}
